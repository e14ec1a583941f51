#pragma once

#include "Editor/Model/Interaction.h"
#include "Geometry/Rect.h"

#include <array>

namespace duzedi {

/// How far beyond its picture a handle can be grabbed, in view points.
inline constexpr double handleSlack = 4;

struct CornerHandle {
    ResizeCorner corner = ResizeCorner::topLeft;
    Rect rect;
};

/// The square of a handle around a point, both in view points, on the pixels of a screen with `pixelScale`
/// pixels a point.
[[nodiscard]] Rect handleRectAt(Point center, double pixelScale);
/// Where handles overlap, the earlier one is grabbed.
[[nodiscard]] std::array<CornerHandle, 8> handleRects(const Rect &rect, double pixelScale);
[[nodiscard]] std::array<CornerHandle, 4> cornerHandleRects(const Rect &rect, double pixelScale);

}
