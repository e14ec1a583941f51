#pragma once

#include "Geometry/Rect.h"

namespace duzedi {

inline constexpr Size smallestPinnedText{260, 140};

/// Where a new note opens: below and to the right of the pointer, wholly on the screen.
[[nodiscard]] Rect pinnedTextFrame(const Rect &visibleFrame, Point pointer);

}
