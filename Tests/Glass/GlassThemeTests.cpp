#include "Glass/ColorSafety.h"
#include "Glass/GlassTile.h"
#include "Glass/RuzidizoGlassThemeResolver.h"

#include <gtest/gtest.h>

using namespace duzedi;

TEST(GlassTheme, PreferenceGoesBeforeTheDesktop)
{
    struct Case {
        VisualAppearanceMode mode;
        ColorScheme desktop;
        ColorScheme expected;
    };
    for (const Case &c : {Case{VisualAppearanceMode::system, ColorScheme::dark, ColorScheme::dark},
                          Case{VisualAppearanceMode::system, ColorScheme::light, ColorScheme::light},
                          Case{VisualAppearanceMode::light, ColorScheme::dark, ColorScheme::light},
                          Case{VisualAppearanceMode::dark, ColorScheme::light, ColorScheme::dark}})
        EXPECT_EQ(RuzidizoGlassThemeResolver::theme(c.mode, c.desktop).colorScheme, c.expected);
}

TEST(ColorSafety, ReadsEveryKindOfColor)
{
    EXPECT_EQ(safeRGBAComponents(QColor()), (RGBAComponents{0, 0, 0, 1}));
    EXPECT_EQ(safeRGBAComponents(QColor::fromCmyk(0, 255, 255, 0)), (RGBAComponents{1, 0, 0, 1}));
    EXPECT_EQ(composedOver(Qt::transparent, Qt::red), QColor(Qt::red));
    EXPECT_EQ(composedOver(Qt::red, Qt::transparent), QColor(Qt::red));
}

TEST(GlassTile, ShowsTheStateOfAButton)
{
    const auto &theme = RuzidizoGlassThemeResolver::theme(ColorScheme::dark);
    const GlassButtonState idle;
    const GlassButtonState hovered{.hovered = true};
    const GlassButtonState selectedAndHovered{.selected = true, .hovered = true};
    const GlassButtonState disabled{.selected = true, .enabled = false};

    EXPECT_EQ(glassIconTile(theme, idle).fill.alpha(), 0);
    EXPECT_EQ(glassIconTile(theme, hovered).fill, theme.controlHighlight);
    EXPECT_TRUE(glassIconTile(theme, selectedAndHovered).litFromInside);
    EXPECT_LT(glassIconTile(theme, {.pressed = true}).opacity, 1);

    EXPECT_EQ(glassToolbarTile(theme, disabled, false).fill.alpha(), 0);
    EXPECT_EQ(glassToolbarTile(theme, disabled, true).fill.alpha(), 0);
    EXPECT_EQ(glassToolbarTile(theme, selectedAndHovered, true).border, theme.selectedStroke);
    EXPECT_FALSE(glassToolbarTile(theme, selectedAndHovered, true).litFromInside);
}
