#include "Glass/GlassPanelSurface.h"

#include "Glass/ColorSafety.h"

namespace duzedi {

GlassBox GlassPanelSurface::box(const RuzidizoGlassTheme &theme) const
{
    return {cornerRadius,
            fill.value_or(theme.surfaceFill),
            theme.hairline,
            {theme.shadow, shadowRadius, shadowYOffset},
            withOpacity(theme.windowGlow, theme.isDark() ? 0.1 : 0.55)};
}

GlassPanelSurface glassPill(const RuzidizoGlassTheme &theme, double cornerRadius, bool opaque)
{
    GlassPanelSurface surface{cornerRadius, 18, 8, std::nullopt};
    if (opaque)
        surface.fill = glassPillOpaqueFill(theme);
    return surface;
}

QColor glassPillOpaqueFill(const RuzidizoGlassTheme &theme)
{
    return theme.isDark() ? QColor::fromRgbF(0.145F, 0.154F, 0.176F, 0.98F)
                          : QColor::fromRgbF(0.944F, 0.948F, 0.956F, 0.98F);
}

}
