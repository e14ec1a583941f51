#pragma once

#include "Geometry/Rect.h"

#include <optional>

namespace duzedi {

/// Where the menu goes that belongs to an icon in a panel: below it, but wholly in the visible part of the screen, and
/// where it can't be below, above. All in global points.
[[nodiscard]] Rect popoverFrame(const Rect &anchor, Size size, const std::optional<Rect> &visibleFrame);

}
