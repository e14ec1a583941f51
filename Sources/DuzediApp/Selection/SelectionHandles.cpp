#include "Selection/SelectionHandles.h"

#include <algorithm>

namespace duzedi::SelectionHandles {

namespace {

constexpr double side = 8;
constexpr double reach = 6; // around the square
constexpr double smallestSide = 20;

void moveEdge(double fraction, double position, double &low, double &high)
{
    if (fraction == 0)
        low = std::min(position, high - smallestSide);
    else if (fraction == 1)
        high = std::max(position, low + smallestSide);
}

}

Rect frame(Handle handle, const Rect &selection, double scale)
{
    const Point center{selection.x + handle.x * selection.width, selection.y + handle.y * selection.height};
    return Rect::centeredAt(center, {side, side}).snappedToPixels(scale);
}

std::optional<Handle> at(Point point, const Rect &selection, double scale)
{
    if (selection.isEmpty())
        return std::nullopt;
    const auto found = std::find_if(all.begin(), all.end(), [&](Handle handle) {
        return frame(handle, selection, scale).insetBy(-reach, -reach).contains(point);
    });
    return found == all.end() ? std::nullopt : std::optional(*found);
}

Rect resized(const Rect &selection, Handle handle, Point point)
{
    Point low = selection.origin();
    Point high{selection.maxX(), selection.maxY()};
    moveEdge(handle.x, point.x, low.x, high.x);
    moveEdge(handle.y, point.y, low.y, high.y);
    return Rect::between(low, high);
}

}
