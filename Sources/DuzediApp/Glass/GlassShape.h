#pragma once

#include <QPainterPath>

namespace duzedi {

/// A rounded rectangle whose corners run into the sides without a visible joint.
/// A radius of half the height or more gives a capsule.
[[nodiscard]] QPainterPath glassRoundedRect(const QRectF &rect, double radius);

/// How far along a side the bend of such a corner reaches.
[[nodiscard]] double glassCornerReach(double radius);

}
