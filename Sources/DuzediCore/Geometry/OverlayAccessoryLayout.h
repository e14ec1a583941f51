#pragma once

#include "Geometry/Rect.h"

namespace duzedi::OverlayAccessoryLayout {

/// Where a bar goes that accompanies a selection: below it, else beside it, else over its lower part.
[[nodiscard]] Rect frame(const Rect &selection, const Rect &bounds, Size contentSize);

struct Distances {
    double toSelection = 0;
    double toEdges = 0; // of the bounds
};
/// The same for a wide bar: below the selection, else above it, else over its upper part.
[[nodiscard]] Rect frameBelowOrAbove(const Rect &selection, const Rect &bounds, Size contentSize,
                                     const Distances &distances);

}
