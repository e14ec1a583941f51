#pragma once

#include "Geometry/Rect.h"

#include <vector>

namespace duzedi {

/// Whether the ellipse inside `rect` contains the point.
[[nodiscard]] bool pointInEllipse(Point point, const Rect &rect);
[[nodiscard]] double distanceToSegment(Point point, Point start, Point end);
[[nodiscard]] bool containsPolygon(Point point, const std::vector<Point> &polygon);

}
