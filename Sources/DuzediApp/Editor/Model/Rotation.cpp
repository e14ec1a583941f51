#include "Editor/Model/Rotation.h"

#include <array>
#include <cmath>
#include <numbers>

namespace duzedi {

using std::numbers::pi;

Point rotated(Point point, Point center, double angle)
{
    const Point offset = point - center;
    const double cosine = std::cos(angle);
    const double sine = std::sin(angle);
    return {center.x + offset.x * cosine - offset.y * sine, center.y + offset.x * sine + offset.y * cosine};
}

Rect rotatedBoundingRect(const Rect &rect, Point center, double angle)
{
    const std::array corners{
        rotated({rect.minX(), rect.minY()}, center, angle), rotated({rect.maxX(), rect.minY()}, center, angle),
        rotated({rect.maxX(), rect.maxY()}, center, angle), rotated({rect.minX(), rect.maxY()}, center, angle)};
    return Rect::around(corners);
}

double angleTo(Point point, Point center)
{
    return std::atan2(point.y - center.y, point.x - center.x);
}

double snappedAngle(double angle, double thresholdDegrees)
{
    double turned = std::remainder(angle, 2 * pi);
    if (turned <= -pi)
        turned = pi;
    const double nearest = std::round(turned / (pi / 4)) * (pi / 4);
    // Just below minus half a turn the angle stays as it is: the text would jump to the other sign.
    const bool isCandidate = nearest > -pi;
    const double tolerance = thresholdDegrees * pi / 180 + 1e-12;
    return isCandidate && std::abs(turned - nearest) <= tolerance ? nearest : turned;
}

Point originKeepingTopLeft(const Rect &box, Size newSize, double rotation)
{
    const Point topLeft = rotated({box.minX(), box.maxY()}, box.center(), rotation);
    const Point toCenter = rotated({newSize.width / 2, -newSize.height / 2}, {}, rotation);
    return {topLeft.x + toCenter.x - newSize.width / 2, topLeft.y + toCenter.y - newSize.height / 2};
}

}
