#pragma once

#include "Geometry/Rect.h"

namespace duzedi::PinnedScreenshotReplacementPolicy {

/// Where a pin goes whose picture was replaced by one of another shape: into its old box, and wholly onto the screen.
[[nodiscard]] Rect frame(const Rect &currentFrame, Size imageSize, const Rect &visibleFrame);

}
