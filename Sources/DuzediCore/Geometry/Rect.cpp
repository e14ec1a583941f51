#include "Geometry/Rect.h"

#include <algorithm>
#include <cmath>

namespace duzedi {

double roundAway(double value)
{
    return std::round(value);
}

double snapToPixel(double value, double scale)
{
    return scale > 0 ? std::round(value * scale) / scale : value;
}

Point operator+(Point a, Point b)
{
    return {a.x + b.x, a.y + b.y};
}

Point operator-(Point a, Point b)
{
    return {a.x - b.x, a.y - b.y};
}

double distance(Point a, Point b)
{
    return std::hypot(a.x - b.x, a.y - b.y);
}

Rect Rect::between(Point a, Point b)
{
    return {std::min(a.x, b.x), std::min(a.y, b.y), std::abs(a.x - b.x), std::abs(a.y - b.y)};
}

Rect Rect::around(std::span<const Point> points)
{
    if (points.empty())
        return {};
    Point low = points.front();
    Point high = low;
    for (const Point point : points) {
        low = {std::min(low.x, point.x), std::min(low.y, point.y)};
        high = {std::max(high.x, point.x), std::max(high.y, point.y)};
    }
    return between(low, high);
}

Rect Rect::centeredAt(Point center, Size size)
{
    return {center.x - size.width / 2, center.y - size.height / 2, size.width, size.height};
}

bool Rect::contains(Point point) const
{
    return point.x >= minX() && point.x < maxX() && point.y >= minY() && point.y < maxY();
}

bool Rect::contains(const Rect &other) const
{
    return !other.isEmpty() && other.minX() >= minX() && other.maxX() <= maxX() && other.minY() >= minY()
        && other.maxY() <= maxY();
}

bool Rect::intersects(const Rect &other) const
{
    return !intersection(other).isEmpty();
}

Rect Rect::intersection(const Rect &other) const
{
    const double left = std::max(minX(), other.minX());
    const double bottom = std::max(minY(), other.minY());
    const double right = std::min(maxX(), other.maxX());
    const double top = std::min(maxY(), other.maxY());
    if (!(right > left && top > bottom))
        return {};
    return {left, bottom, right - left, top - bottom};
}

Rect Rect::united(const Rect &other) const
{
    if (isEmpty())
        return other;
    if (other.isEmpty())
        return *this;
    const double left = std::min(minX(), other.minX());
    const double bottom = std::min(minY(), other.minY());
    return {left, bottom, std::max(maxX(), other.maxX()) - left, std::max(maxY(), other.maxY()) - bottom};
}

Rect Rect::insetBy(double dx, double dy) const
{
    const Rect inset{x + dx, y + dy, width - 2 * dx, height - 2 * dy};
    return inset.width < 0 || inset.height < 0 ? Rect{} : inset;
}

Rect Rect::movedInside(const Rect &bounds) const
{
    return {std::max(bounds.minX(), std::min(x, bounds.maxX() - width)),
            std::max(bounds.minY(), std::min(y, bounds.maxY() - height)), width, height};
}

Rect Rect::integral() const
{
    const double left = std::floor(minX());
    const double bottom = std::floor(minY());
    return {left, bottom, std::ceil(maxX()) - left, std::ceil(maxY()) - bottom};
}

Rect Rect::snappedToPixels(double scale) const
{
    return {snapToPixel(x, scale), snapToPixel(y, scale), snapToPixel(width, scale), snapToPixel(height, scale)};
}

}
