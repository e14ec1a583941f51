#include "Geometry/OverlayAccessoryLayout.h"

namespace duzedi::OverlayAccessoryLayout {

namespace {

constexpr double gap = 12;

}

Rect frame(const Rect &selection, const Rect &bounds, Size contentSize)
{
    const auto [width, height] = contentSize;
    const Rect below{selection.midX() - width / 2, selection.minY() - gap - height, width, height};
    const Rect belowInside = below.movedInside(bounds);
    if (below.y >= bounds.minY())
        return {belowInside.x, below.y, width, height};

    const double besideY = Rect::at(selection.origin(), contentSize).movedInside(bounds).y;
    const double rightX = selection.maxX() + gap;
    if (rightX + width <= bounds.maxX())
        return {rightX, besideY, width, height};
    const double leftX = selection.minX() - gap - width;
    if (leftX >= bounds.minX())
        return {leftX, besideY, width, height};

    return belowInside;
}

Rect frameBelowOrAbove(const Rect &selection, const Rect &bounds, Size contentSize, const Distances &distances)
{
    const Rect room = bounds.insetBy(distances.toEdges, distances.toEdges);
    Rect frame = Rect::at(
        {selection.midX() - contentSize.width / 2, selection.minY() - distances.toSelection - contentSize.height},
        contentSize);
    if (frame.minY() < room.minY())
        frame.y = selection.maxY() + distances.toSelection;
    return frame.movedInside(room);
}

}
