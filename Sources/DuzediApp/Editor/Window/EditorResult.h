#pragma once

#include "Editor/Canvas/CanvasState.h"
#include "Editor/Model/ScreenshotEditorError.h"

#include <QImage>
#include <QUrl>

#include <tl/expected.hpp>

namespace duzedi {

/// What an editor made of its screenshot.
struct EditorResult {
    QImage image;
    QUrl file; // when it was saved
};

struct EditorFailure {
    ScreenshotEditorError error = ScreenshotEditorError::renderFailed;
    QString reason; // in the system's words, where there are any
};

// Both take their time: not for the main thread.

[[nodiscard]] tl::expected<EditorResult, EditorFailure> renderResult(const CanvasState &state);
/// Saves it under a name that no other file has.
[[nodiscard]] tl::expected<EditorResult, EditorFailure> saveResult(const CanvasState &state, const QString &folder);

}
