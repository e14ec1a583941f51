#include "Capture/MouseTrackingService.h"

#include "Input/InputArea.h"
#include "Screen/ScreenSpace.h"
#include "Support/OtherProgram.h"
#include "Support/VirtualDesktop.h"
#include "Support/WaitUntil.h"

#include <QGuiApplication>
#include <QWidget>

#include <gmock/gmock.h>

using namespace duzedi;
using namespace duzedi::testing;
using ::testing::ElementsAre;

namespace {

TEST(MouseTrackingService, RemembersClicksInOtherProgramsForAMoment)
{
    const OtherProgram program({.pixels = {100, 100, 400, 300}});
    QWidget own(nullptr, Qt::FramelessWindowHint | Qt::BypassWindowManagerHint);
    own.setGeometry(0, 0, 60, 60);
    own.show();
    ASSERT_TRUE(waitUntil([&] { return QGuiApplication::topLevelAt({5, 5}) != nullptr; }));

    Date now{800000000};
    MouseTrackingService mouse([&] { return now; });
    DesktopInput &input = VirtualDesktop::shared().input();
    const QPoint corner = program.pixels().topLeft();
    const auto globalPoint = [&](QPoint offset) { return ScreenSpace::current().fromPixels(QPointF(corner + offset)); };
    const auto ripples = [&] { return mouse.snapshot(now).ripples; };

    input.click(corner + QPoint(30, 60));
    ASSERT_TRUE(waitUntil([&] { return ripples().size() == 1; }));
    now.seconds += 0.2;
    InputArea area;
    area.setPixels(QRect(corner + QPoint(200, 60), QSize(50, 50)));
    area.show();
    for (const auto &[position, button] : {std::pair(corner + QPoint(90, 60), Qt::RightButton),
                                           {QPoint(5, 5), Qt::LeftButton},
                                           {corner + QPoint(220, 80), Qt::LeftButton}}) {
        input.click(position, button);
        EXPECT_FALSE(waitUntil([&] { return ripples().size() > 1; }, std::chrono::milliseconds(50)));
    }
    input.click(corner + QPoint(120, 90));
    ASSERT_TRUE(waitUntil([&] { return ripples().size() == 2; }));
    EXPECT_THAT(ripples(),
                ElementsAre(ClickRipple{globalPoint({30, 60}), {800000000}},
                            ClickRipple{globalPoint({120, 90}), {800000000.2}}));
    EXPECT_EQ(mouse.snapshot({800000000.45}).ripples.size(), 2);
    EXPECT_EQ(mouse.snapshot({800000000.46}).ripples.size(), 1);

    mouse.invalidate();
    input.click(corner + QPoint(60, 60));
    ASSERT_TRUE(waitUntil([&] { return mouse.snapshot(now).globalLocation == globalPoint({60, 60}); }));
    EXPECT_EQ(ripples().size(), 1);
}

}
