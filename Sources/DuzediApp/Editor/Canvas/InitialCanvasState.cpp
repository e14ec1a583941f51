#include "Editor/Canvas/InitialCanvasState.h"

#include "Editor/Model/AnnotationStyleMemory.h"

#include <algorithm>
#include <cmath>

namespace duzedi {

namespace {

/// Nobody knows the screen of an older picture any more. What is hidden in it is to be hidden well on a fine one too.
double pictureScale(const CanvasContent &content)
{
    constexpr double fineScreen = 2;
    return content.isExistingImage ? std::max(content.pixelScale, fineScreen) : content.pixelScale;
}

/// A window is taken whole, also where it reaches beyond the screen. It then moves inside, as little as possible.
Rect wholeWindow(const Rect &visiblePart, Size window, Size screen)
{
    const double scale = std::min({screen.width / window.width, screen.height / window.height, 1.0});
    const Size shown{window.width * scale, window.height * scale};
    return Rect::centeredAt(visiblePart.center(), shown).movedInside(Rect::at({}, screen));
}

/// On a scaled screen the pixels of a window rarely fill whole points. Stretched to those, its texts would be blurred.
Rect pixelForPixel(const Rect &wholePoints, const CanvasState &state)
{
    const Size pixels = state.baseImageSize();
    const Size size{pixels.width / state.pixelScale, pixels.height / state.pixelScale};
    constexpr double rounding = 2; // points, of both edges
    Rect shown = Rect::centeredAt(wholePoints.center(), size);
    if (std::abs(size.width - wholePoints.width) >= rounding
        || std::abs(size.height - wholePoints.height) >= rounding) {
        if (!state.isWindowCapture || size.isEmpty())
            return wholePoints;
        shown = wholeWindow(wholePoints, size, state.viewSize);
    }
    const double top = snapToPixel(state.viewSize.height - shown.maxY(), state.pixelScale);
    return Rect::at({snapToPixel(shown.x, state.pixelScale), state.viewSize.height - top - shown.height}, shown.size());
}

}

CanvasState initialCanvasState(const CanvasContent &content, const AppPreferences &preferences)
{
    CanvasState state;
    state.fullSnapshotImage = content.fullSnapshotImage;
    state.baseImage = content.selectionImage.value_or(content.fullSnapshotImage);
    state.viewSize = content.screenFrame.size();
    state.pixelScale = content.pixelScale;
    const Rect captured =
        content.captureRect.offsetBy(-content.screenFrame.minX(), -content.screenFrame.minY()).integral();
    state.isWindowCapture = content.captureSource.isWindow();
    state.isExistingImage = content.isExistingImage;
    state.showBaseImageIn(state.isScreenRegion() ? captured : pixelForPixel(captured, state));
    state.pictureScale = pictureScale(content);
    state.enhancesColors = preferences.enhanceAnnotationColors;
    state.phase = state.canAdjustSelection() ? EditorPhase::adjustingSelection : EditorPhase::annotating;
    state.style = AnnotationStyleMemory::rememberedStyle(preferences);
    return state;
}

}
