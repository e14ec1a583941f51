#pragma once

#include "Glass/RuzidizoGlassTheme.h"

#include <QPalette>

namespace duzedi {

/// Qt has no role for secondary text; this one is free, since no text here has visited links.
inline constexpr QPalette::ColorRole glassSecondaryTextRole = QPalette::LinkVisited;

/// The theme's colours in the roles of Qt's own widgets.
[[nodiscard]] QPalette glassPalette(const RuzidizoGlassTheme &theme);

}
