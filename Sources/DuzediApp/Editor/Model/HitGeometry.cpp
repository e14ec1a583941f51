#include "Editor/Model/HitGeometry.h"

#include <algorithm>
#include <cmath>

namespace duzedi {

bool pointInEllipse(Point point, const Rect &rect)
{
    if (rect.isEmpty())
        return false;
    const double x = (point.x - rect.midX()) / (rect.width / 2);
    const double y = (point.y - rect.midY()) / (rect.height / 2);
    return x * x + y * y <= 1;
}

double distanceToSegment(Point point, Point start, Point end)
{
    const Point along = end - start;
    const double squaredLength = along.x * along.x + along.y * along.y;
    if (squaredLength == 0)
        return distance(point, start);
    const Point toPoint = point - start;
    const double part = std::clamp((toPoint.x * along.x + toPoint.y * along.y) / squaredLength, 0.0, 1.0);
    return distance(point, {start.x + part * along.x, start.y + part * along.y});
}

bool containsPolygon(Point point, const std::vector<Point> &polygon)
{
    if (polygon.size() < 3)
        return false;
    bool isInside = false;
    Point previous = polygon.back();
    for (const Point corner : polygon) {
        const double height = previous.y - corner.y;
        if ((point.y < corner.y) != (point.y < previous.y) && std::abs(height) > 0.0001
            && point.x < corner.x + (point.y - corner.y) * (previous.x - corner.x) / height)
            isInside = !isInside;
        previous = corner;
    }
    return isInside;
}

}
