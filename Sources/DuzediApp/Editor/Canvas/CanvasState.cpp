#include "Editor/Canvas/CanvasState.h"

#include <algorithm>
#include <cmath>

namespace duzedi {

TextAnnotation ActiveTextEdit::shownItem() const
{
    TextAnnotation shown = item;
    shown.text.insert(std::min<qsizetype>(caret, shown.text.size()), composition.text);
    return shown;
}

Rect CanvasState::snapshotFrame() const
{
    const Size exact{fullSnapshotImage.width() / pixelScale, fullSnapshotImage.height() / pixelScale};
    const bool hasScreenPixels =
        std::abs(exact.width - viewSize.width) < 1 && std::abs(exact.height - viewSize.height) < 1;
    return hasScreenPixels ? Rect::at({0, viewSize.height - exact.height}, exact) : Rect::at({}, viewSize);
}

Point viewToImage(const CanvasState &state, Point viewPoint)
{
    const double scale = std::max(state.displayScale, 0.0001);
    const Point fromOrigin = viewPoint - state.displayedImageRect.origin();
    return {fromOrigin.x / scale, fromOrigin.y / scale};
}

Point clampedImagePoint(const CanvasState &state, Point viewPoint)
{
    const Size size = state.baseImageSize();
    const Point inImage = viewToImage(state, viewPoint);
    return {std::clamp(inImage.x, 0.0, size.width), std::clamp(inImage.y, 0.0, size.height)};
}

Point imageToView(const CanvasState &state, Point imagePoint)
{
    return {state.displayedImageRect.minX() + imagePoint.x * state.displayScale,
            state.displayedImageRect.minY() + imagePoint.y * state.displayScale};
}

Rect imageRectToViewRect(const CanvasState &state, const Rect &imageRect)
{
    const Point origin = imageToView(state, imageRect.origin());
    return {origin.x, origin.y, imageRect.width * state.displayScale, imageRect.height * state.displayScale};
}

}
