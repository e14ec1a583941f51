#include "Glass/BackgroundColorPickerLogic.h"
#include "Glass/ToolbarColorPaletteView.h"

#include <gtest/gtest.h>

using namespace duzedi;
using namespace duzedi::BackgroundColorPickerLogic;

TEST(ColorConversion, ReadsHexTexts)
{
    struct Case {
        const char *text;
        std::optional<QColor> expected;
    };
    const QColor orange(0xFF, 0x88, 0x00);
    for (const Case &c :
         {Case{" #ff8800\n", orange}, Case{"FF8800", orange}, Case{"##FF8800", orange}, Case{"FF88#00", orange},
          Case{"+FFFFF", QColor(0x0F, 0xFF, 0xFF)}, Case{"-00001", QColor(Qt::white)}, Case{"#F80", {}},
          Case{"#FF8800AA", {}}, Case{"# FF8800", {}}, Case{"GG0000", {}}, Case{"0xFFFF", {}}, Case{"", {}}})
        EXPECT_EQ(colorFromHex(QString::fromLatin1(c.text)), c.expected) << c.text;
}

TEST(ColorConversion, WritesHexTexts)
{
    EXPECT_EQ(hexString(QColor::fromRgbF(1, 0, 0, 0.5F)), "#FF0000");
    EXPECT_EQ(hexString(QColor::fromRgbF(0.5F, 0.5F, 0.5F)), "#808080");
    EXPECT_EQ(hexString(QColor::fromRgbF(1.2F, -0.3F, 0)), "#FF0000"); // beyond what a screen shows
}

TEST(ColorConversion, GreyHasAHue)
{
    EXPECT_EQ(hsbComponents(Qt::white), (HSBComponents{0, 0, 1}));
    const QColor teal(20, 180, 170);
    EXPECT_EQ(hexString(colorFromHSB(hsbComponents(teal))), hexString(teal));
}

TEST(ToolbarColors, ToleratesTinyDifferencesOfTheChosenColor)
{
    const QColor color = QColor::fromRgbF(0.4F, 0.4F, 0.4F);
    EXPECT_TRUE(ToolbarColorPaletteView::isSame(color, QColor::fromRgbF(0.405F, 0.4F, 0.4F)));
    EXPECT_FALSE(ToolbarColorPaletteView::isSame(color, QColor::fromRgbF(0.411F, 0.4F, 0.4F)));
    EXPECT_FALSE(ToolbarColorPaletteView::isSame(color, QColor::fromRgbF(0.4F, 0.4F, 0.4F, 0.5F)));
}
