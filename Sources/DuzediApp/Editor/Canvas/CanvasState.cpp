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
    if (hasScreenPixels)
        return Rect::at({0, viewSize.height - exact.height}, exact);
    if (exact.isEmpty())
        return Rect::at({}, viewSize);
    const double fitting = std::min(viewSize.width / exact.width, viewSize.height / exact.height);
    const Size shown{exact.width * fitting, exact.height * fitting};
    return Rect::at({0, viewSize.height - shown.height}, shown);
}

void CanvasState::showBaseImageIn(const Rect &rect)
{
    const Size image = baseImageSize();
    displayedImageRect = rect;
    displayScale =
        std::max(std::min(rect.width / std::max(image.width, 1.0), rect.height / std::max(image.height, 1.0)), 0.0001);
}

void CanvasState::resizeView(Size size)
{
    const Rect before = snapshotFrame();
    viewSize = size;
    const Rect after = snapshotFrame();
    if (before.isEmpty() || after.isEmpty())
        return;
    const double growth = after.width / before.width;
    const auto moved = [&](const Rect &rect) {
        return Rect{after.x + (rect.x - before.x) * growth, after.y + (rect.y - before.y) * growth, rect.width * growth,
                    rect.height * growth};
    };
    showBaseImageIn(moved(displayedImageRect));
    if (background) {
        background->pictureHome = moved(background->pictureHome);
        background->canvas = moved(background->canvas);
    }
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
