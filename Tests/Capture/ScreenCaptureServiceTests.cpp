#include "Capture/ScreenCaptureService.h"

#include "Capture/HiddenWindows.h"
#include "Capture/Pictures.h"
#include "Support/OtherProgram.h"
#include "X11/XConnection.h"

#include <QPainter>
#include <QProcess>
#include <QWidget>

#include <gtest/gtest.h>

#include <array>

using namespace duzedi;
using duzedi::testing::OtherProgram;
using duzedi::testing::shows;
using duzedi::testing::waitUntil;

namespace {

QImage pictureOf(const ScreenCaptureService::Picture &picture)
{
    return picture.value_or(QImage());
}

/// The last screen, which is not the primary one where there are two.
ScreenCaptureContext lastScreen()
{
    return ScreenCaptureService::makeContext(ScreenSpace::current().screens().back()).value();
}

TEST(ScreenCaptureService, CapturesARectangleOfAnyScreenToThePixel)
{
    const ScreenCaptureContext context = lastScreen();
    const OtherProgram program({.pixels = QRect(context.screen.pixels.topLeft() + QPoint(150, 60), QSize(300, 240))});
    const Rect bounds = ScreenSpace::current().fromPixels(program.pixels());
    EXPECT_TRUE(shows([&] { return pictureOf(ScreenCaptureService::capture(bounds, context)); }, program.content()));
    EXPECT_TRUE(
        shows([&] { return pictureOf(ScreenCaptureService::captureForGIF(bounds, context)); }, program.content()));
    const QImage whole = pictureOf(ScreenCaptureService::capture(context.screen.frame, context));
    EXPECT_EQ(whole.size(), context.screen.pixels.size());
    EXPECT_EQ(whole.devicePixelRatio(), 1);
}

TEST(ScreenCaptureService, RefusesWhatIsNotOnTheScreen)
{
    const ScreenCaptureContext context = lastScreen();
    const Rect frame = context.screen.frame;
    for (const Rect &rect : {Rect{frame.x, frame.y, 1, 100}, frame.offsetBy(frame.width + 1, 0), frame.offsetBy(5, 0),
                             frame.insetBy(0, -5)})
        EXPECT_EQ(ScreenCaptureService::capture(rect, context).error(), ScreenCaptureError::invalidCrop);

    ScreenInfo unplugged = context.screen;
    unplugged.displayID += 1;
    EXPECT_EQ(ScreenCaptureService::makeContext(unplugged).error(), ScreenCaptureError::missingScreen);
    EXPECT_EQ(ScreenCaptureService().capture(frame, unplugged, {}).error(), ScreenCaptureError::missingScreen);
}

TEST(ScreenCaptureService, RoundedPointsAtTheEdgeOfAScaledScreenAreNoError)
{
    // 2560 pixels at scale 1.5 are 1706.67 points, which Qt calls 1707.
    const ScreenInfo screen{.frame = {0, 0, 1707, 960}, .scale = 1.5, .pixels = {0, 0, 2560, 1440}};
    const ScreenCaptureContext context{screen, screen.frame, screen.pixels};
    EXPECT_EQ(context.crop({3, 0, 1704, 960}, {2560, 1440}), QRect(4, 0, 2556, 1440));
    EXPECT_EQ(context.crop({100, 200, 300, 100}, {2560, 1440}), QRect(150, 990, 450, 150));
    EXPECT_EQ(context.crop({100, 200, 300, 100}, {5120, 2880}), QRect(300, 1980, 900, 300));
    EXPECT_EQ(context.crop({4, 0, 1705, 960}, {2560, 1440}).error(), ScreenCaptureError::invalidCrop);
}

class OwnWindow : public QWidget {
public:
    explicit OwnWindow(const Rect &bounds)
        : QWidget(nullptr, Qt::FramelessWindowHint | Qt::BypassWindowManagerHint)
    {
        setGeometry(ScreenSpace::current().toQt(bounds).toRect());
        show();
    }
    void paintEvent(QPaintEvent *) override { QPainter(this).fillRect(rect(), Qt::red); }
};

TEST(ScreenCaptureService, LeavesOwnWindowsOut)
{
    const ScreenCaptureContext context = lastScreen();
    const OtherProgram program({.pixels = QRect(context.screen.pixels.topLeft() + QPoint(150, 60), QSize(300, 240))});
    const Rect bounds = ScreenSpace::current().fromPixels(program.pixels());
    OwnWindow own(bounds);
    OwnWindow hidden(bounds);
    hidden.hide();
    QImage red(program.content().size(), QImage::Format_RGB32);
    red.fill(Qt::red);
    const auto plain = [&] { return pictureOf(ScreenCaptureService::capture(bounds, context)); };
    ASSERT_TRUE(shows(plain, red));

    const ScreenCaptureService service;
    EXPECT_EQ(pictureOf(service.capture(bounds, context.screen, {&own, &hidden})), program.content());
    EXPECT_TRUE(own.isVisible() && !hidden.isVisible());
    EXPECT_EQ(pictureOf(ScreenCaptureService::capture(bounds, context, {1})), program.content());

    std::optional<QImage> screen;
    ScreenCaptureService::captureDisplayImage(context, {}, &own, [&](auto image) { screen = image; });
    ASSERT_TRUE(waitUntil([&] { return screen.has_value(); }));
    const QPoint corner = program.pixels().topLeft() - context.screen.pixels.topLeft();
    EXPECT_EQ(screen->copy(QRect(corner, program.content().size())), program.content());
}

TEST(HiddenWindows, ComeBackAsTheyWere)
{
    const ScreenCaptureContext context = lastScreen();
    const OtherProgram program({.pixels = QRect(context.screen.pixels.topLeft() + QPoint(150, 60), QSize(300, 240))});
    const Rect bounds = ScreenSpace::current().fromPixels(program.pixels());
    OwnWindow own(bounds);
    OwnWindow hidden(bounds);
    hidden.hide();
    {
        const HiddenWindows without({&own, &hidden});
        EXPECT_FALSE(own.isVisible());
        EXPECT_TRUE(
            shows([&] { return pictureOf(ScreenCaptureService::capture(bounds, context)); }, program.content()));
    }
    EXPECT_TRUE(own.isVisible() && !hidden.isVisible());
}

class TwoScreens : public ::testing::Test {
protected:
    void SetUp() override
    {
        if (ScreenSpace::current().screens().size() != 2)
            GTEST_SKIP() << "for the desktop with two screens";
    }
    void TearDown() override
    {
        if (!IsSkipped())
            plugSecond("1440/381x900/238+1440+0");
    }
    static void unplugSecond()
    {
        QProcess::execute("xrandr", {"--delmonitor", "Virtual-2"});
        ASSERT_TRUE(waitUntil([] { return ScreenSpace::current().screens().size() == 1; }));
    }
    static void plugSecond(const QString &geometry)
    {
        QProcess::execute("xrandr", {"--setmonitor", "Virtual-2", geometry, "none"});
        ASSERT_TRUE(waitUntil([] { return ScreenSpace::current().screens().size() == 2; }));
    }
};

TEST_F(TwoScreens, APanelTakesVisibleSpaceFromItsOwnScreenOnly)
{
    QWidget panel;
    panel.setAttribute(Qt::WA_X11NetWmWindowTypeDock);
    panel.setGeometry(1440, 860, 1440, 40);
    const auto window = static_cast<XWindow>(panel.winId());
    XConnection &x = *XConnection::ofThisThread();
    const std::array<std::uint32_t, 12> strut{0, 0, 0, 40, 0, 0, 0, 0, 0, 0, 1440, 2879};
    xcb_change_property(x, XCB_PROP_MODE_REPLACE, window, x.atom("_NET_WM_STRUT_PARTIAL"), XCB_ATOM_CARDINAL, 32,
                        strut.size(), strut.data());
    xcb_flush(x);
    panel.show();
    EXPECT_TRUE(waitUntil([] {
        return ScreenSpace::current().screens()[1].visibleFrame == Rect{1440, 40, 1440, 860};
    }));
    EXPECT_EQ(ScreenSpace::current().screens()[0].visibleFrame, (Rect{0, 0, 1440, 900}));
    panel.hide();
    EXPECT_TRUE(waitUntil([] { return ScreenSpace::current().screens()[1].visibleFrame.height == 900; }));
}

TEST_F(TwoScreens, MayHaveDifferentHeightsAndBeUnplugged)
{
    unplugSecond();
    plugSecond("1000/264x600/159+1440+200");
    const ScreenCaptureContext context = lastScreen();
    EXPECT_EQ(context.screen.frame, Rect(1440, 100, 1000, 600));
    // Placed by itself: the window manager still thinks of the old screens.
    const OtherProgram program({.pixels = {1600, 300, 300, 240}, .unmanaged = true});
    const Rect bounds{1600, 360, 300, 240};
    EXPECT_EQ(ScreenSpace::current().fromPixels(program.pixels()), bounds);
    const auto take = [&] { return pictureOf(ScreenCaptureService::capture(bounds, context)); };
    EXPECT_TRUE(shows(take, program.content()));

    unplugSecond();
    EXPECT_EQ(ScreenCaptureService().capture(bounds, context.screen, {}).error(), ScreenCaptureError::missingScreen);
}

TEST(ScreenCaptureService, CapturesAWindowWithAndWithoutItsShadow)
{
    OtherProgram program({.pixels = {200, 200, 400, 300}});
    const OtherProgram above({.pixels = {100, 100, 600, 500}});
    const auto take = [&](bool shadow) {
        return pictureOf(ScreenCaptureService::captureWindow(program.window(), shadow));
    };
    const QImage content = program.content().convertToFormat(QImage::Format_ARGB32_Premultiplied);
    EXPECT_TRUE(shows([&] { return take(false); }, content));

    const QImage soft = take(true);
    const QPoint corner((soft.width() - 400) / 2, 0);
    EXPECT_GT(corner.x(), 10);
    EXPECT_EQ(qAlpha(soft.pixel(0, 0)), 0);
    const int below = qAlpha(soft.pixel(soft.width() / 2, soft.height() - corner.x()));
    EXPECT_TRUE(below > 10 && below < 200) << below;

    program.setCardinals("_GTK_FRAME_EXTENTS", {20, 30, 10, 40});
    EXPECT_EQ(take(true), content);
    EXPECT_EQ(take(false), content.copy(20, 10, 350, 250));

    const auto window = program.window();
    program.close();
    EXPECT_TRUE(waitUntil([&] { return !ScreenCaptureService::captureWindow(window, true); }));
}

}
