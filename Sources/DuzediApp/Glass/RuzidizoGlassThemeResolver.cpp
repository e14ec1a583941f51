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
    theme.windowGlow = clearWhite(0.78);
    theme.surfaceFill = clearWhite(0.7);
    theme.elevatedSurfaceFill = clearWhite(0.86);
    theme.controlFill = rgb(0.934, 0.936, 0.953, 0.88);
    theme.controlHighlight = clearWhite(0.92);
    theme.controlPressedFill = rgb(0.902, 0.907, 0.928, 0.94);
    theme.selectedFill = withOpacity(RuzidizoPalette::selectionBlue, 0.18);
    theme.selectedStroke = withOpacity(RuzidizoPalette::selectionBlue, 0.82);
    theme.primaryText = rgb(0.2, 0.208, 0.243);
    theme.secondaryText = rgb(0.43, 0.445, 0.498);
    theme.tertiaryText = rgb(0.6, 0.612, 0.666);
    theme.hairline = clearWhite(0.92);
    theme.separator = clearBlack(0.08);
    theme.shadow = clearBlack(0.1);
    theme.hoverOverlayFill = clearBlack(0.78);
    theme.searchFieldFill = clearWhite(0.62);
    theme.searchFieldStroke = clearWhite(0.94);
    theme.imageWellFill = clearWhite(0.45);
    setTagColors(theme);
    return theme;
}

RuzidizoGlassTheme makeDarkTheme()
{
    RuzidizoGlassTheme theme;
    theme.colorScheme = ColorScheme::dark;
    theme.windowBackgroundTop = rgb(0.145, 0.164, 0.22);
    theme.windowBackgroundBottom = rgb(0.095, 0.112, 0.16);
    theme.windowGlow = clearWhite(0.14);
    theme.surfaceFill = clearWhite(0.1);
    theme.elevatedSurfaceFill = clearWhite(0.14);
    theme.controlFill = clearWhite(0.09);
    theme.controlHighlight = clearWhite(0.18);
    theme.controlPressedFill = clearWhite(0.12);
    theme.selectedFill = withOpacity(RuzidizoPalette::selectionBlue, 0.24);
    theme.selectedStroke = withOpacity(RuzidizoPalette::selectionBlue, 0.88);
    theme.primaryText = clearWhite(0.94);
    theme.secondaryText = clearWhite(0.68);
    theme.tertiaryText = clearWhite(0.42);
    theme.hairline = clearWhite(0.16);
    theme.separator = clearWhite(0.1);
    theme.shadow = clearBlack(0.28);
    theme.hoverOverlayFill = clearWhite(0.78);
    theme.searchFieldFill = clearWhite(0.1);
    theme.searchFieldStroke = clearWhite(0.16);
    theme.imageWellFill = clearWhite(0.08);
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
