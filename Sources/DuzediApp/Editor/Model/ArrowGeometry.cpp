#include "Editor/Model/ArrowGeometry.h"

#include <algorithm>

namespace duzedi {

namespace {

/// Points given along an arrow from its start and across it to the left.
struct ArrowAxis {
    Point start;
    Point along;
    double length = 0;

    ArrowAxis(Point from, Point to)
        : start(from)
        , length(std::max(distance(from, to), 0.0001))
    {
        along = {(to.x - from.x) / length, (to.y - from.y) / length};
    }

    [[nodiscard]] Point at(double distance, double toTheLeft = 0) const
    {
        return {start.x + along.x * distance - along.y * toTheLeft, start.y + along.y * distance + along.x * toTheLeft};
    }
};

ArrowGeometry geometricArrow(const ArrowAxis &axis, Point end, double width)
{
    const double headLength = std::min(std::max(width * 4.2, 13.0), axis.length * 0.34);
    const double headWidth = std::max(width * 3.1, headLength * 0.78);
    const double notchDepth = std::min(std::max(width * 1.7, 5.0), headLength * 0.42);
    const double base = axis.length - headLength;

    ArrowGeometry arrow;
    arrow.shaftStart = axis.start;
    arrow.shaftEnd = axis.at(base + notchDepth);
    arrow.tip = end;
    arrow.left = axis.at(base, headWidth / 2);
    arrow.right = axis.at(base, -headWidth / 2);
    arrow.notch = arrow.shaftEnd;
    arrow.outlinePoints = {arrow.tip, arrow.left, *arrow.notch, arrow.right};
    arrow.shaftLineWidth = std::max(width * 0.92, 1.0);
    return arrow;
}

ArrowGeometry brushArrow(const ArrowAxis &axis, Point end, double width)
{
    const double headLength = std::min(std::max(width * 4.8, 14.0), axis.length * 0.4);
    const double headWidth = std::max(width * 2.9, headLength * 0.72);
    const double neck = std::max(width * 0.5, headWidth * 0.28); // half its width
    const double overhang = std::max(width * 0.9, 1.2);
    const double tail = std::max(width * 0.14, 0.8); // half its width
    const double base = axis.length - headLength;

    ArrowGeometry arrow;
    arrow.shaftStart = axis.start;
    arrow.shaftEnd = axis.at(base);
    arrow.tip = end;
    arrow.left = axis.at(base, headWidth / 2);
    arrow.right = axis.at(base, -headWidth / 2);
    arrow.outlinePoints = {axis.at(-overhang), axis.at(0, -tail), axis.at(base, -neck), arrow.right,
                           arrow.tip,          arrow.left,        axis.at(base, neck),  axis.at(0, tail)};
    arrow.shaftLineWidth = std::max(width, 2 * neck);
    return arrow;
}

}

ArrowGeometry arrowGeometry(Point start, Point end, ArrowStyle style, double lineWidth)
{
    const ArrowAxis axis(start, end);
    return style == ArrowStyle::geometric ? geometricArrow(axis, end, lineWidth) : brushArrow(axis, end, lineWidth);
}

}
