#include "Editor/Canvas/InitialCanvasState.h"

#include "Editor/Model/AnnotationStyleMemory.h"

#include <algorithm>

namespace duzedi {

namespace {

/// Nobody knows the screen of an older picture any more. What is hidden in it is to be hidden well on a fine one too.
double pictureScale(const CanvasContent &content)
{
    constexpr double fineScreen = 2;
    return content.isExistingImage ? std::max(content.pixelScale, fineScreen) : content.pixelScale;
}

}

CanvasState initialCanvasState(const CanvasContent &content, const AppPreferences &preferences)
{
    CanvasState state;
    state.fullSnapshotImage = content.fullSnapshotImage;
    state.baseImage = content.selectionImage.value_or(content.fullSnapshotImage);
    state.viewSize = content.screenFrame.size();
    state.pixelScale = content.pixelScale;
    state.displayedImageRect =
        content.captureRect.offsetBy(-content.screenFrame.minX(), -content.screenFrame.minY()).integral();
    state.displayScale = displayScaleFor(state.displayedImageRect, state.baseImageSize());
    state.pictureScale = pictureScale(content);
    state.isWindowCapture = content.captureSource.isWindow();
    state.isExistingImage = content.isExistingImage;
    state.enhancesColors = preferences.enhanceAnnotationColors;
    state.phase =
        state.isExistingImage || state.isWindowCapture ? EditorPhase::annotating : EditorPhase::adjustingSelection;
    state.style = AnnotationStyleMemory::rememberedStyle(preferences);
    return state;
}

double displayScaleFor(const Rect &displayedRect, Size imageSize)
{
    return std::max(std::min(displayedRect.width / std::max(imageSize.width, 1.0),
                             displayedRect.height / std::max(imageSize.height, 1.0)),
                    0.0001);
}

}
