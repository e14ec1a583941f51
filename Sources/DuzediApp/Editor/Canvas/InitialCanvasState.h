#pragma once

#include "Editor/Canvas/CanvasState.h"
#include "Preferences/AppPreferences.h"
#include "Selection/SelectionCaptureSource.h"

namespace duzedi {

/// What an editor opens on.
struct CanvasContent {
    QImage fullSnapshotImage; // of the whole screen, or the image to annotate
    std::optional<QImage> selectionImage; // when it is cut out already
    SelectionCaptureSource captureSource;
    Rect captureRect; // global
    Rect screenFrame; // global
    double pixelScale = 1; // of the screen
    bool isExistingImage = false; // a picture from before, not a fresh capture
};

/// The canvas with the user's remembered style. A fresh region can still be adjusted.
[[nodiscard]] CanvasState initialCanvasState(const CanvasContent &content, const AppPreferences &preferences);

}
