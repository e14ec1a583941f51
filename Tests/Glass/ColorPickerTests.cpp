#include "Glass/BackgroundColorPickerLogic.h"
#include "Glass/BackgroundColorPickerPopoverView.h"
#include "Glass/BrightnessSlider.h"
#include "Glass/CircularColorWheelView.h"
#include "Glass/GlassAppearance.h"
#include "Support/VirtualDesktop.h"
#include "Support/WaitUntil.h"

#include <QLineEdit>

#include <gtest/gtest.h>

using namespace duzedi;
using namespace duzedi::testing;

namespace {

class ColorPicker : public ::testing::Test {
protected:
    void SetUp() override
    {
        GlassAppearance::shared().install();
        picker.onColorChange = [this](const QColor &color) {
            reported << BackgroundColorPickerLogic::hexString(color);
        };
        picker.move(200, 200);
        picker.show();
        picker.activateWindow();
        // Its place is known once it has its frame.
        ASSERT_TRUE(
            waitUntil([this] { return picker.isActiveWindow() && picker.geometry() != picker.frameGeometry(); }));
    }

    static QPoint onScreen(const QWidget &widget, QPoint point) { return widget.mapToGlobal(point); }

    void enterHex(const QString &text)
    {
        ASSERT_TRUE(waitUntil([this] {
            input.click(onScreen(hexField, hexField.rect().center()));
            return hexField.hasFocus();
        }));
        input.key("ctrl+a");
        input.type(text);
        input.key("Return");
    }

    BackgroundColorPickerPopoverView picker;
    QLineEdit &hexField = *picker.findChild<QLineEdit *>();
    CircularColorWheelView &wheel = *picker.findChild<CircularColorWheelView *>();
    BrightnessSlider &slider = *picker.findChild<BrightnessSlider *>();
    DesktopInput &input = VirtualDesktop::shared().input();
    QStringList reported;
};

}

TEST_F(ColorPicker, PicksOnTheWheelAlsoBesideIt)
{
    picker.setColor(Qt::white);
    const QPoint middle = onScreen(wheel, wheel.rect().center());
    input.drag(middle + QPoint(10, 0), middle + QPoint(82, 0)); // past the rim, on the right
    ASSERT_TRUE(waitUntil([this] { return wheel.components().saturation >= 1; }));
    EXPECT_LT(std::min(wheel.components().hue, 1 - wheel.components().hue), 0.02);
    input.click(onScreen(wheel, {wheel.width() / 2, 8})); // straight up
    ASSERT_TRUE(waitUntil([this] { return std::abs(wheel.components().hue - 0.25) < 0.01; }));
    EXPECT_EQ(hexField.text(), reported.last());
}

TEST_F(ColorPicker, DarkensWithTheSlider)
{
    picker.setColor(Qt::red);
    EXPECT_TRUE(reported.isEmpty()) << "only the user's changes are reported";
    input.click(onScreen(slider, {slider.width() / 2, slider.height() - 2}));
    ASSERT_TRUE(waitUntil([this] { return hexField.text() == "#000000"; }));
    EXPECT_EQ(reported.last(), "#000000");
    EXPECT_EQ(wheel.components().saturation, 1) << "black keeps its place on the wheel";
}

TEST_F(ColorPicker, TakesAValidHexTextAndRestoresAfterAnother)
{
    enterHex("#12ab34");
    ASSERT_TRUE(waitUntil([this] { return hexField.text() == "#12AB34"; })) << hexField.text().toStdString();
    EXPECT_EQ(reported, QStringList{"#12AB34"});
    enterHex("nonsense");
    ASSERT_TRUE(waitUntil([this] { return hexField.text() == "#12AB34"; }));
    input.click(onScreen(wheel, {1, 1}));
    EXPECT_EQ(reported.count("#12AB34"), 1);
}
