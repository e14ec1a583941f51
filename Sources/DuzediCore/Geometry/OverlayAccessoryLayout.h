#pragma once

#include "Geometry/Rect.h"

namespace duzedi::OverlayAccessoryLayout {

/// Where a bar goes that accompanies a selection: below it, else beside it, else over its lower part.
[[nodiscard]] Rect frame(const Rect &selection, const Rect &bounds, Size contentSize);

}
