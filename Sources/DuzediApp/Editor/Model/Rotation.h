#pragma once

#include "Geometry/Rect.h"

namespace duzedi {

// Angles are radians, counter-clockwise.

[[nodiscard]] Point rotated(Point point, Point center, double angle);
/// The smallest upright rectangle around a rotated one.
[[nodiscard]] Rect rotatedBoundingRect(const Rect &rect, Point center, double angle);
/// The direction from `center` to `point`.
[[nodiscard]] double angleTo(Point point, Point center);
/// The angle within half a turn, moved to a multiple of 45 degrees that is close.
[[nodiscard]] double snappedAngle(double angle, double thresholdDegrees);

/// Where a box that turns about its own centre starts, once it has another size, so that its upper left corner
/// stays where it is seen: text that grows while it is typed doesn't move.
[[nodiscard]] Point originKeepingTopLeft(const Rect &box, Size newSize, double rotation);

}
