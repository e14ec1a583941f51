#include "Editor/Model/ResizeGeometry.h"

#include <algorithm>

namespace duzedi {

namespace {

/// Which edges a handle moves: -1 the minimum one, 1 the maximum one, 0 none.
struct MovedEdges {
    int x = 0;
    int y = 0;
};

MovedEdges movedEdges(ResizeCorner corner)
{
    switch (corner) {
    case ResizeCorner::topLeft:
        return {-1, -1};
    case ResizeCorner::top:
        return {0, -1};
    case ResizeCorner::topRight:
        return {1, -1};
    case ResizeCorner::right:
        return {1, 0};
    case ResizeCorner::bottomLeft:
        return {-1, 1};
    case ResizeCorner::bottom:
        return {0, 1};
    case ResizeCorner::bottomRight:
        return {1, 1};
    case ResizeCorner::left:
        return {-1, 0};
    }
    return {};
}

struct Span {
    double start = 0;
    double end = 0;
};

Span resizedSpan(Span span, int edge, double position, double minimum)
{
    if (edge < 0)
        span.start = std::min(position, span.end - minimum);
    else if (edge > 0)
        span.end = std::max(position, span.start + minimum);
    return span;
}

double draggedLength(Span span, int edge, double position)
{
    if (edge == 0)
        return 0;
    return edge < 0 ? span.end - position : position - span.start;
}

/// Where a side of length `side` starts, with the edge that isn't moved in its place.
double resizedStart(Span span, int edge, double side)
{
    if (edge == 0)
        return (span.start + span.end - side) / 2;
    return edge < 0 ? span.end - side : span.start;
}

}

Rect resizedRect(const Rect &rect, ResizeCorner corner, Point point, double minimumSide)
{
    const MovedEdges edges = movedEdges(corner);
    const Span x = resizedSpan({rect.minX(), rect.maxX()}, edges.x, point.x, minimumSide);
    const Span y = resizedSpan({rect.minY(), rect.maxY()}, edges.y, point.y, minimumSide);
    return {x.start, y.start, x.end - x.start, y.end - y.start};
}

Rect resizedSquare(const Rect &square, ResizeCorner corner, Point point, double minimumSide)
{
    const MovedEdges edges = movedEdges(corner);
    const Span x{square.minX(), square.maxX()};
    const Span y{square.minY(), square.maxY()};
    const double side = std::max({draggedLength(x, edges.x, point.x), draggedLength(y, edges.y, point.y), minimumSide});
    return {resizedStart(x, edges.x, side), resizedStart(y, edges.y, side), side, side};
}

std::vector<Point> deduplicatedStrokePoints(const std::vector<Point> &points)
{
    constexpr double leastStep = 0.5;
    std::vector<Point> kept;
    kept.reserve(points.size());
    for (const Point point : points) {
        if (kept.empty() || distance(kept.back(), point) >= leastStep)
            kept.push_back(point);
    }
    return kept;
}

}
