#pragma once

#include "Editor/Model/Interaction.h"
#include "Geometry/Rect.h"

#include <vector>

namespace duzedi {

/// `rect` with the edges at `corner` moved to `point`, each at least `minimumSide` from the opposite one.
[[nodiscard]] Rect resizedRect(const Rect &rect, ResizeCorner corner, Point point, double minimumSide);
/// A square with the corner or edge opposite to `corner` where it was. An edge handle keeps it centred.
[[nodiscard]] Rect resizedSquare(const Rect &square, ResizeCorner corner, Point point, double minimumSide);
/// A free-hand line without the points that lie within half a pixel of the one before.
[[nodiscard]] std::vector<Point> deduplicatedStrokePoints(const std::vector<Point> &points);

}
