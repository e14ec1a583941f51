#pragma once

#include "Geometry/Rect.h"

namespace duzedi::ScreenshotToolbarDragRegionLayout {

/// The bands along the edges of a toolbar by which it is moved.
struct Frames {
    Rect top;
    Rect bottom;
    Rect left;
    Rect right;

    bool operator==(const Frames &) const = default;
};

[[nodiscard]] Frames frames(const Rect &toolbar, double thickness);

}
