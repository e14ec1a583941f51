#pragma once

#include "Glass/GlassContainerStyles.h"

#include <optional>

namespace duzedi {

/// The surface of a panel: fill, thin border, light along the upper edge, and shadow.
struct GlassPanelSurface {
    double cornerRadius = 16;
    double shadowRadius = 18;
    double shadowYOffset = 8;
    std::optional<QColor> fill; // else the theme's `surfaceFill`

    [[nodiscard]] GlassBox box(const RuzidizoGlassTheme &theme) const;
};

/// The surface of a floating toolbar. An opaque one covers what lies below it nearly wholly.
[[nodiscard]] GlassPanelSurface glassPill(const RuzidizoGlassTheme &theme, double cornerRadius, bool opaque);

/// The nearly opaque colour of surfaces that float over foreign windows.
[[nodiscard]] QColor glassPillOpaqueFill(const RuzidizoGlassTheme &theme);

}
