#include "Editor/Canvas/TextPlace.h"

#include "Editor/Model/Rotation.h"

#include <algorithm>

namespace duzedi {

namespace {

/// How far a range must move to lie within [0, length], if it fits there.
double moveInside(double low, double high, double length)
{
    if (high - low > length)
        return 0;
    return std::max(0.0, -low) - std::max(0.0, high - length);
}

bool isInsideImage(const CanvasState &state, const TextAnnotation &text)
{
    return distance(originInsideImage(state, text), text.origin) < 0.01;
}

Point ownOrigin(const CanvasState &state, const TextAnnotation &text)
{
    const PushedText &pushed = state.pushedText;
    const bool isPushed = pushed.id == text.id && pushed.origin == text.origin && pushed.rotation == text.rotation;
    return isPushed ? pushed.ownOrigin : text.origin;
}

}

TextLimits textLimits(const CanvasState &state)
{
    constexpr double smallestShownText = 12;
    const double shownWidth =
        state.displayedImageRect.isEmpty() ? state.viewSize.width : state.displayedImageRect.width;
    const double scale = std::max(state.displayScale, 0.0001);
    return {.automaticWidth = std::max(shownWidth - 24, 80.0) / scale, .minimumFontSize = smallestShownText / scale};
}

TextChromeGeometry textChromeInView(const CanvasState &state, const TextAnnotation &text)
{
    return makeTextChromeGeometry(imageRectToViewRect(state, textBox(text, textLimits(state))), text.rotation);
}

Point originInsideImage(const CanvasState &state, const TextAnnotation &text)
{
    const Rect box = textBox(text, textLimits(state));
    const Rect seen = rotatedBoundingRect(box, box.center(), text.rotation);
    const Size image = state.baseImageSize();
    return text.origin
        + Point{moveInside(seen.minX(), seen.maxX(), image.width), moveInside(seen.minY(), seen.maxY(), image.height)};
}

Point originAfterChange(CanvasState &state, const TextAnnotation &before, const TextAnnotation &after)
{
    const Rect box = Rect::at(ownOrigin(state, before), textBox(before, textLimits(state)).size());
    const Size size = textBox(after, textLimits(state)).size();
    if (size == box.size())
        return after.origin;
    TextAnnotation kept = after;
    kept.origin = originKeepingTopLeft(box, size, after.rotation);
    if (!isInsideImage(state, before))
        return kept.origin;
    const Point inside = originInsideImage(state, kept);
    state.pushedText = {after.id, inside, after.rotation, kept.origin};
    return inside;
}

}
