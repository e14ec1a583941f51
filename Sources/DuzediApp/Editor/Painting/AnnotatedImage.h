#pragma once

#include "Editor/Canvas/CanvasState.h"
#include "Editor/Model/ScreenshotEditorError.h"

#include <tl/expected.hpp>

namespace duzedi {

/// The screenshot with its annotations, at its own resolution. Safe on any thread. A text that is still being typed
/// isn't in it.
[[nodiscard]] tl::expected<QImage, ScreenshotEditorError> renderAnnotatedImage(const CanvasState &state);
/// The same on its background, if it has one: all that the canvas shows in its `pictureFrame`.
[[nodiscard]] tl::expected<QImage, ScreenshotEditorError> renderFinishedImage(const CanvasState &state);

}
