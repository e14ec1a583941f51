#include "Glass/RuzidizoGlassThemeResolver.h"

#include "Glass/ColorSafety.h"
#include "Glass/RuzidizoPalette.h"
#include "Glass/RuzidizoTagPalette.h"

namespace duzedi::RuzidizoGlassThemeResolver {

namespace {

QColor rgb(double red, double green, double blue, double opacity = 1)
{
    return QColor::fromRgbF(static_cast<float>(red), static_cast<float>(green), static_cast<float>(blue),
                            static_cast<float>(opacity));
}

QColor white(double opacity)
{
    return rgb(1, 1, 1, opacity);
}

QColor black(double opacity)
{
    return rgb(0, 0, 0, opacity);
}

void setTagColors(RuzidizoGlassTheme &theme)
{
    const ColorScheme scheme = theme.colorScheme;
    theme.autoTagFill = RuzidizoTagPalette::autoFill(scheme);
    theme.autoTagStroke = RuzidizoTagPalette::autoStroke(scheme);
    theme.autoTagText = RuzidizoTagPalette::autoText(scheme);
    theme.manualTagFill = RuzidizoTagPalette::manualFill(scheme);
    theme.manualTagStroke = RuzidizoTagPalette::manualStroke(scheme);
    theme.manualTagText = RuzidizoTagPalette::manualText(scheme);
}

RuzidizoGlassTheme makeLightTheme()
{
    RuzidizoGlassTheme theme;
    theme.colorScheme = ColorScheme::light;
    theme.windowBackgroundTop = rgb(0.964, 0.965, 0.973);
    theme.windowBackgroundBottom = rgb(0.925, 0.928, 0.942);
    theme.windowGlow = white(0.78);
    theme.surfaceFill = white(0.7);
    theme.elevatedSurfaceFill = white(0.86);
    theme.controlFill = rgb(0.934, 0.936, 0.953, 0.88);
    theme.controlHighlight = white(0.92);
    theme.controlPressedFill = rgb(0.902, 0.907, 0.928, 0.94);
    theme.selectedFill = withOpacity(RuzidizoPalette::selectionBlue, 0.18);
    theme.selectedStroke = withOpacity(RuzidizoPalette::selectionBlue, 0.82);
    theme.primaryText = rgb(0.2, 0.208, 0.243);
    theme.secondaryText = rgb(0.43, 0.445, 0.498);
    theme.tertiaryText = rgb(0.6, 0.612, 0.666);
    theme.hairline = white(0.92);
    theme.separator = black(0.08);
    theme.shadow = black(0.1);
    theme.hoverOverlayFill = black(0.78);
    theme.searchFieldFill = white(0.62);
    theme.searchFieldStroke = white(0.94);
    theme.imageWellFill = white(0.45);
    setTagColors(theme);
    return theme;
}

RuzidizoGlassTheme makeDarkTheme()
{
    RuzidizoGlassTheme theme;
    theme.colorScheme = ColorScheme::dark;
    theme.windowBackgroundTop = rgb(0.145, 0.164, 0.22);
    theme.windowBackgroundBottom = rgb(0.095, 0.112, 0.16);
    theme.windowGlow = white(0.14);
    theme.surfaceFill = white(0.1);
    theme.elevatedSurfaceFill = white(0.14);
    theme.controlFill = white(0.09);
    theme.controlHighlight = white(0.18);
    theme.controlPressedFill = white(0.12);
    theme.selectedFill = withOpacity(RuzidizoPalette::selectionBlue, 0.24);
    theme.selectedStroke = withOpacity(RuzidizoPalette::selectionBlue, 0.88);
    theme.primaryText = white(0.94);
    theme.secondaryText = white(0.68);
    theme.tertiaryText = white(0.42);
    theme.hairline = white(0.16);
    theme.separator = white(0.1);
    theme.shadow = black(0.28);
    theme.hoverOverlayFill = white(0.78);
    theme.searchFieldFill = white(0.1);
    theme.searchFieldStroke = white(0.16);
    theme.imageWellFill = white(0.08);
    setTagColors(theme);
    return theme;
}

}

const RuzidizoGlassTheme &theme(ColorScheme scheme)
{
    static const RuzidizoGlassTheme lightTheme = makeLightTheme();
    static const RuzidizoGlassTheme darkTheme = makeDarkTheme();
    return scheme == ColorScheme::dark ? darkTheme : lightTheme;
}

const RuzidizoGlassTheme &theme(VisualAppearanceMode appearanceMode, ColorScheme environmentScheme)
{
    switch (appearanceMode) {
    case VisualAppearanceMode::light:
        return theme(ColorScheme::light);
    case VisualAppearanceMode::dark:
        return theme(ColorScheme::dark);
    case VisualAppearanceMode::system:
        break;
    }
    return theme(environmentScheme);
}

}
