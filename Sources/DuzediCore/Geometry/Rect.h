#pragma once

#include <span>

namespace duzedi {

/// Nearest whole number, halves away from zero.
[[nodiscard]] double roundAway(double value);
/// `value` moved to the nearest device pixel of a screen with `scale` pixels a point.
[[nodiscard]] double snapToPixel(double value, double scale);

struct Point {
    double x = 0;
    double y = 0;

    bool operator==(const Point &) const = default;
};

[[nodiscard]] Point operator+(Point a, Point b);
[[nodiscard]] Point operator-(Point a, Point b);
[[nodiscard]] double distance(Point a, Point b);

struct Size {
    double width = 0;
    double height = 0;

    [[nodiscard]] bool isEmpty() const { return width <= 0 || height <= 0; }
    bool operator==(const Size &) const = default;
};

/// A rectangle with the origin at the lower left and y growing upwards.
/// Its minimum edges are inside, its maximum edges outside.
struct Rect {
    double x = 0;
    double y = 0;
    double width = 0;
    double height = 0;

    /// The rectangle between two opposite corners, given in any order.
    static Rect between(Point a, Point b);
    /// The smallest rectangle around the points; empty for none.
    static Rect around(std::span<const Point> points);
    static Rect centeredAt(Point center, Size size);
    static Rect at(Point origin, Size size) { return {origin.x, origin.y, size.width, size.height}; }

    [[nodiscard]] double minX() const { return x; }
    [[nodiscard]] double minY() const { return y; }
    [[nodiscard]] double midX() const { return x + width / 2; }
    [[nodiscard]] double midY() const { return y + height / 2; }
    [[nodiscard]] double maxX() const { return x + width; }
    [[nodiscard]] double maxY() const { return y + height; }
    [[nodiscard]] Point origin() const { return {x, y}; }
    [[nodiscard]] Point center() const { return {midX(), midY()}; }
    [[nodiscard]] Size size() const { return {width, height}; }
    [[nodiscard]] double area() const { return isEmpty() ? 0 : width * height; }
    [[nodiscard]] bool isEmpty() const { return !(width > 0 && height > 0); }

    [[nodiscard]] bool contains(Point point) const;
    /// Whether `other` lies wholly inside; an empty one never does.
    [[nodiscard]] bool contains(const Rect &other) const;
    [[nodiscard]] bool intersects(const Rect &other) const;
    /// The common part, or an empty rectangle.
    [[nodiscard]] Rect intersection(const Rect &other) const;
    /// The smallest rectangle around both; an empty one adds nothing.
    [[nodiscard]] Rect united(const Rect &other) const;
    /// Smaller by `dx` on the left and right and `dy` below and above; larger for negative values.
    /// Empty when nothing would be left.
    [[nodiscard]] Rect insetBy(double dx, double dy) const;
    [[nodiscard]] Rect offsetBy(double dx, double dy) const { return {x + dx, y + dy, width, height}; }
    /// Moved as little as possible to lie inside. The lower left corner wins when it is too large.
    [[nodiscard]] Rect movedInside(const Rect &bounds) const;
    /// The smallest rectangle of whole numbers around this one.
    [[nodiscard]] Rect integral() const;
    /// Origin and size each moved to the nearest device pixel.
    [[nodiscard]] Rect snappedToPixels(double scale) const;

    bool operator==(const Rect &) const = default;
};

}
