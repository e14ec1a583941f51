#include "Overlays/FocusBorderWindowController.h"
#include "Overlays/GIFControlBarView.h"
#include "Recording/RecordingControlTimeFormatter.h"
#include "Screen/ScreenGrabber.h"
#include "Support/OtherProgram.h"
#include "Support/VirtualDesktop.h"
#include "Support/WaitUntil.h"

#include <QAbstractButton>
#include <QMouseEvent>

#include <gtest/gtest.h>

using namespace duzedi;
using namespace duzedi::testing;

namespace {

constexpr Rect selection{300, 300, 400, 300};

QRect pixelsOf(const Rect &rect)
{
    return ScreenSpace::current().toPixels(rect).toRect();
}

QColor onScreen(Point point)
{
    const QPoint pixel = ScreenSpace::current().toPixels(point).toPoint();
    return VirtualDesktop::shared().screenshot().pixelColor(pixel);
}

QPoint centerOf(const QWidget &widget)
{
    return (widget.mapToGlobal(QPointF(widget.rect().center())) * widget.devicePixelRatio()).toPoint();
}

class Floor : public QWidget {
public:
    int presses = 0;

protected:
    void mousePressEvent(QMouseEvent *) override { ++presses; }
};

}

TEST(FocusBorder, SurroundsTheRegionAndLeavesItToOthers)
{
    const OtherProgram program({.pixels = pixelsOf(selection), .tint = 11});
    const FocusBorderWindowController border(selection);
    const auto isBlue = [](Point point) { return onScreen(point) == QColor(0, 92, 218); };
    EXPECT_TRUE(waitUntil([&] { return isBlue({295.5, 450}) && isBlue({500, 295.5}) && isBlue({704.5, 450}); }));
    EXPECT_EQ(VirtualDesktop::shared().screenshot().copy(program.pixels()), program.content());

    Floor floor;
    floor.setWindowFlag(Qt::BypassWindowManagerHint);
    floor.setGeometry(0, 0, 100, 100);
    floor.show();
    const FocusBorderWindowController above(ScreenSpace::current().fromQt(QRectF(20, 20, 60, 60)));
    ASSERT_TRUE(waitUntil([&] { return floor.isVisible(); }));
    VirtualDesktop::shared().input().click(centerOf(floor));
    VirtualDesktop::shared().input().click(QPoint(16, 50) * floor.devicePixelRatio());
    EXPECT_TRUE(waitUntil([&] { return floor.presses == 2; }));
}

TEST(FocusBorder, IsDraggedWithItsRegion)
{
    Rect reported;
    const FocusBorderWindowController border(selection, [&](const Rect &moved) { reported = moved; });
    DesktopInput &input = VirtualDesktop::shared().input();
    const ScreenSpace space = ScreenSpace::current();
    input.drag(space.toPixels(selection.center()).toPoint(),
               space.toPixels(selection.center() + Point{40, -10}).toPoint());
    EXPECT_TRUE(waitUntil([&] { return reported == selection.offsetBy(40, -10); }));
    EXPECT_TRUE(waitUntil([] { return onScreen({335.5, 450}) == QColor(0, 92, 218); }));
}

TEST(RecordingBar, StandsBelowTheRegionAndReportsItsButtons)
{
    GIFControlBarView bar(selection, *ScreenSpace::current().primary(), true);
    bar.setTime(RecordingControlTimeFormatter::gifProgress(65.4, 120));
    bar.show();
    EXPECT_EQ(bar.frame(), (Rect{347, 240, 306, 48}));
    EXPECT_FALSE(ScreenGrabber::isCaptured(bar));

    int paused = 0;
    int stopped = 0;
    int cancelled = 0;
    QObject::connect(&bar, &GIFControlBarView::pauseToggled, [&] { ++paused; });
    QObject::connect(&bar, &GIFControlBarView::stopChosen, [&] { ++stopped; });
    QObject::connect(&bar, &GIFControlBarView::cancelChosen, [&] { ++cancelled; });
    const auto click = [&](const QString &name) {
        for (const QAbstractButton *button : bar.findChildren<QAbstractButton *>()) {
            if (button->accessibleName() == name && button->isVisible())
                VirtualDesktop::shared().input().click(centerOf(*button));
        }
    };
    ASSERT_TRUE(waitUntil([&] { return bar.isVisible(); }));
    click("Pause");
    EXPECT_TRUE(waitUntil([&] { return paused == 1; }));
    bar.setPaused(true);
    click("Continue");
    EXPECT_TRUE(waitUntil([&] { return paused == 2; }));
    click("Finish");
    EXPECT_TRUE(waitUntil([&] { return stopped == 1; }));
    click("Cancel");
    EXPECT_TRUE(waitUntil([&] { return cancelled == 1; }));
    if (qEnvironmentVariableIsSet("KEEP"))
        VirtualDesktop::shared().screenshot().copy(pixelsOf(bar.frame().insetBy(-40, -30))).save("/tmp/scr/bar.png");
}

TEST(RecordingBar, KeepsItsButtonsInPlaceWhenItPauses)
{
    auto *tools = new QWidget;
    tools->setMinimumWidth(300);
    GIFControlBarView bar(selection, *ScreenSpace::current().primary(), true, tools);
    bar.show();
    const Rect before = bar.frame();
    bar.setPaused(true);
    EXPECT_EQ(bar.frame(), before);
    bar.setPaused(false);
    EXPECT_EQ(bar.frame(), before);
}
