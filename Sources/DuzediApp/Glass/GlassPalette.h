#pragma once

#include "Glass/RuzidizoGlassTheme.h"

#include <QPalette>

namespace duzedi {

/// The theme's colours in the roles of Qt's own widgets.
[[nodiscard]] QPalette glassPalette(const RuzidizoGlassTheme &theme);

}
