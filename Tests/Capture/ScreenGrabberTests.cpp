#include "Screen/ScreenGrabber.h"

#include "Appearance/CompositorWatch.h"
#include "Capture/Pictures.h"
#include "Screen/OutdatedPlaces.h"
#include "Support/OtherProgram.h"
#include "Support/VirtualDesktop.h"
#include "Support/WaitUntil.h"

#include <QGuiApplication>
#include <QScreen>
#include <QWidget>

#include <gtest/gtest.h>
#include <xcb/composite.h>

using namespace duzedi;
using duzedi::testing::OtherProgram;
using duzedi::testing::shows;
using duzedi::testing::waitUntil;

namespace {

/// A red window of this program, above all others.
class OwnWindow : public QWidget {
public:
    explicit OwnWindow(const QRect &points)
        : QWidget(nullptr, Qt::FramelessWindowHint | Qt::WindowStaysOnTopHint | Qt::BypassWindowManagerHint)
    {
        setStyleSheet("background: red");
        setGeometry(points);
        show();
        raise();
    }
    [[nodiscard]] QRect pixels() const
    {
        const double scale = devicePixelRatio();
        return {(QPointF(pos()) * scale).toPoint(), (QSizeF(size()) * scale).toSize()};
    }
};

bool isRed(const QImage &image, QPoint pixel)
{
    return (image.pixel(pixel) & 0xffffff) == 0xff0000;
}

QImage grabbed(const QRect &pixels, const LeftOut &leftOut = {})
{
    auto image = ScreenGrabber::grab(pixels, leftOut);
    return image ? image->copy() : QImage();
}

TEST(ScreenGrabber, ShowsWhatIsOnTheScreenToThePixel)
{
    const OtherProgram program({.pixels = {123, 77, 401, 299}, .tint = 40});
    EXPECT_TRUE(shows([&] { return grabbed(program.pixels()); }, program.content()));
    const QRect part(program.pixels().topLeft() + QPoint(31, 17), QSize(1, 3));
    EXPECT_TRUE(shows([&] { return grabbed(part); }, program.content().copy(31, 17, 1, 3)));
}

TEST(ScreenGrabber, LeavesOutWhatMustNotBeSeen)
{
    const OtherProgram below({.pixels = {100, 100, 500, 400}, .tint = 1});
    const OtherProgram menu({.pixels = {250, 200, 100, 80}, .tint = 2, .unmanaged = true});
    OwnWindow own(QRect(100, 100, 150, 120));
    OwnWindow second(QRect(300, 250, 50, 50));
    const QPoint inOwn = own.pixels().center() - below.pixels().topLeft();
    const QPoint inSecond = second.pixels().center() - below.pixels().topLeft();
    const auto redAt = [&](const LeftOut &leftOut) {
        const QImage image = grabbed(below.pixels(), leftOut);
        return std::pair(isRed(image, inOwn), isRed(image, inSecond));
    };
    ASSERT_TRUE(waitUntil([&] { return redAt({}) == std::pair(true, true); }));

    QImage expected = below.content();
    const QPoint menuCorner = menu.pixels().topLeft() - below.pixels().topLeft();
    for (int y = 0; y < menu.content().height(); ++y) {
        for (int x = 0; x < menu.content().width(); ++x)
            expected.setPixel(menuCorner + QPoint(x, y), menu.content().pixel(x, y));
    }
    EXPECT_TRUE(shows([&] { return grabbed(below.pixels(), {.ownWindows = true}); }, expected));

    EXPECT_EQ(redAt({.windows = {XWindow(own.winId())}}), std::pair(false, true));
    ScreenGrabber::neverCapture(&second);
    EXPECT_EQ(redAt({}), std::pair(true, false));
}

TEST(OutdatedPlaces, AreWhereAWindowThatIsNeverCapturedMayStillBeFadingAway)
{
    OwnWindow own(QRect(100, 100, 150, 120));
    const QRect place = own.pixels();
    const QRect around = place.adjusted(-9, -9, 9, 9);
    ScreenGrabber::neverCapture(&own);
    EXPECT_TRUE(OutdatedPlaces::in(around).pixels.isEmpty());
    own.hide();
    EXPECT_EQ(OutdatedPlaces::in(around).pixels, QRegion(place));
    EXPECT_TRUE(waitUntil([&] { return OutdatedPlaces::in(around).pixels.isEmpty(); }));
}

/// Whether the server keeps the window's pixels also where it is covered.
bool isKept(XWindow window)
{
    XConnection &x = *XConnection::ofThisThread();
    xcb_discard_reply(x, xcb_composite_query_version(x, 0, 4).sequence);
    const xcb_pixmap_t pixels = xcb_generate_id(x);
    const XReply<xcb_generic_error_t> error(
        xcb_request_check(x, xcb_composite_name_window_pixmap_checked(x, window, pixels)));
    if (!error)
        xcb_free_pixmap(x, pixels);
    return !error;
}

TEST(CoveredWindows, AreKeptWhileSomethingIsAboveThemThatCanBeLeftOut)
{
    const bool isComposited = CompositorWatch().isRunning();
    OwnWindow above(QRect(100, 100, 150, 120));
    above.hide();
    ScreenGrabber::neverCapture(&above);
    const OtherProgram below({.pixels = above.pixels(), .unmanaged = true});
    const OtherProgram beside({.pixels = above.pixels().translated(600, 0), .unmanaged = true});
    EXPECT_EQ(isKept(below.window()), isComposited);
    above.show();
    EXPECT_TRUE(isKept(below.window()));
    EXPECT_EQ(isKept(beside.window()), isComposited);
    const OtherProgram later({.pixels = above.pixels(), .unmanaged = true});
    EXPECT_TRUE(waitUntil([&] { return isKept(later.window()); }));
    above.hide();
    EXPECT_TRUE(waitUntil([&] { return isKept(below.window()) == isComposited; }));
}

TEST(ScreenGrabber, ShowsTheGroundWhereNothingElseIs)
{
    OwnWindow own(QRect(600, 300, 100, 100));
    const QRect area = own.pixels();
    ASSERT_TRUE(waitUntil([&] { return isRed(grabbed(area), {5, 5}); }));
    const QImage without = grabbed(area, {.ownWindows = true});
    own.hide();
    EXPECT_TRUE(shows([&] { return grabbed(area); }, without));
}

/// A desktop that doesn't tell where its wallpaper is, as long as this lives.
class SecretWallpaper {
public:
    SecretWallpaper()
    {
        const auto cookie = xcb_get_property(m_x, true, m_x.root(), m_x.atom("_XROOTPMAP_ID"), XCB_ATOM_ANY, 0, 1);
        m_pixmaps = values(XReply<xcb_get_property_reply_t>(xcb_get_property_reply(m_x, cookie, nullptr)).get());
    }
    ~SecretWallpaper()
    {
        xcb_change_property(m_x, XCB_PROP_MODE_REPLACE, m_x.root(), m_x.atom("_XROOTPMAP_ID"), XCB_ATOM_PIXMAP, 32,
                            static_cast<std::uint32_t>(m_pixmaps.size()), m_pixmaps.data());
        xcb_flush(m_x);
    }

private:
    XConnection &m_x = *XConnection::ofThisThread();
    std::vector<std::uint32_t> m_pixmaps;
};

TEST(ScreenGrabber, ShowsASecretGroundOrRefuses)
{
    const SecretWallpaper secret;
    OwnWindow own(QRect(600, 300, 100, 100));
    const QRect area = own.pixels();
    ASSERT_TRUE(waitUntil([&] { return isRed(grabbed(area), {5, 5}); }));
    EXPECT_FALSE(isRed(grabbed(area, {.ownWindows = true}), {5, 5}));
    const QImage sure = grabbed(area, {.ownWindows = true, .needsWallpaper = true});
    EXPECT_EQ(sure.isNull(), CompositorWatch().isRunning());
    own.hide();
    if (!sure.isNull()) {
        EXPECT_TRUE(shows([&] { return grabbed(area); }, sure));
    }
}

TEST(ScreenGrabber, NeedsNoGroundBehindAWindowWithAShape)
{
    const SecretWallpaper secret;
    OwnWindow below(QRect(400, 200, 400, 300));
    below.setStyleSheet("background: blue");
    below.setMask(QRegion(below.rect()) - QRect(0, 0, 8, 8));
    OwnWindow own(QRect(550, 300, 100, 100));
    const QRect area = own.pixels();
    ASSERT_TRUE(waitUntil([&] { return isRed(grabbed(area), {5, 5}); }));
    QImage blue(area.size(), QImage::Format_RGB32);
    blue.fill(Qt::blue);
    const LeftOut leftOut{.windows = {XWindow(own.winId())}, .needsWallpaper = true};
    EXPECT_TRUE(shows([&] { return grabbed(area, leftOut); }, blue));
}

TEST(ScreenGrabber, ShowsOneWindowAlsoWhereItIsCoveredOrOffTheScreen)
{
    const OtherProgram program({.pixels = {-60, 200, 400, 300}, .tint = 3});
    const OtherProgram above({.pixels = {50, 100, 500, 300}, .tint = 4});
    const auto take = [&] {
        auto image = ScreenGrabber::grabWindow(program.window());
        return image ? image->image.convertToFormat(QImage::Format_RGB32) : QImage();
    };
    EXPECT_TRUE(shows(take, program.content()));
}

TEST(ScreenGrabber, TellsWhyThereIsNoPicture)
{
    const QSize screen =
        (QSizeF(QGuiApplication::primaryScreen()->virtualSize()) * QGuiApplication::primaryScreen()->devicePixelRatio())
            .toSize();
    EXPECT_EQ(ScreenGrabber::grab(QRect(screen.width() + 3000, 0, 10, 10)).error(), GrabError::outside);
    EXPECT_EQ(ScreenGrabber::grab(QRect(-1, 0, 10, 10)).error(), GrabError::outside);
    OtherProgram program({});
    const auto window = program.window();
    program.close();
    ASSERT_TRUE(waitUntil([&] { return !ScreenGrabber::grabWindow(window); }));
    EXPECT_EQ(ScreenGrabber::grabWindow(window).error(), GrabError::gone);
}

}
