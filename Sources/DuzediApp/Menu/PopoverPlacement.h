#pragma once

#include "Geometry/Rect.h"

#include <optional>

namespace duzedi {

/// Where the menu goes that belongs to an icon in a panel: below it, but wholly in the visible part of the screen, and
/// where it can't be below, above. All in global points.
[[nodiscard]] Rect popoverFrame(const Rect &anchor, Size size, const std::optional<Rect> &visibleFrame);

/// Where the icons of a panel usually are, judging by what panels leave of the screen: at its right end, or at the
/// lower one where it stands upright. The upper right corner when there is no panel.
[[nodiscard]] Rect panelCorner(const Rect &screen, const Rect &visibleFrame);

}
