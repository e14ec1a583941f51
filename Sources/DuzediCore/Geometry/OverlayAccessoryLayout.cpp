#include "Geometry/OverlayAccessoryLayout.h"

#include <algorithm>

namespace duzedi::OverlayAccessoryLayout {

namespace {

constexpr double gap = 12;

/// The nearest position at which `length` lies between the two edges; the lower edge wins when it is too long.
double keptInside(double position, double length, double low, double high)
{
    return std::max(std::min(position, high - length), low);
}

}

Rect frame(const Rect &selection, const Rect &bounds, Size contentSize)
{
    const auto [width, height] = contentSize;
    const double centeredX = keptInside(selection.midX() - width / 2, width, bounds.minX(), bounds.maxX());
    const double belowY = selection.minY() - gap - height;
    if (belowY >= bounds.minY())
        return {centeredX, belowY, width, height};

    const double besideY = keptInside(selection.minY(), height, bounds.minY(), bounds.maxY());
    const double rightX = selection.maxX() + gap;
    if (rightX + width <= bounds.maxX())
        return {rightX, besideY, width, height};
    const double leftX = selection.minX() - gap - width;
    if (leftX >= bounds.minX())
        return {leftX, besideY, width, height};

    return {centeredX, keptInside(belowY, height, bounds.minY(), bounds.maxY()), width, height};
}

}
