#include "Clipboard/Clipboard.h"
#include "Pins/HiddenPins.h"
#include "Pins/PinnedScreenshotWindowController.h"
#include "Pins/PinnedTextWindowController.h"
#include "Screen/ScreenSpace.h"
#include "Support/VirtualDesktop.h"
#include "Support/WaitUntil.h"
#include "X11/XConnection.h"

#include <QApplication>
#include <QClipboard>
#include <QImage>
#include <QProcess>
#include <QScreen>

#include <algorithm>
#include <gtest/gtest.h>

using namespace duzedi;
using namespace duzedi::testing;

namespace {

VirtualDesktop &desktop()
{
    return VirtualDesktop::shared();
}

QImage picture()
{
    QImage image(400, 300, QImage::Format_RGB32);
    image.fill(Qt::darkCyan);
    return image;
}

/// What a pager asks of the window manager.
void askWindowManager(const char *request, std::uint32_t value)
{
    XConnection &x = *XConnection::ofThisThread();
    xcb_client_message_event_t message{.response_type = XCB_CLIENT_MESSAGE, .format = 32};
    message.window = x.root();
    message.type = x.atom(request);
    message.data.data32[0] = value;
    xcb_send_event(x, false, x.root(), XCB_EVENT_MASK_SUBSTRUCTURE_REDIRECT | XCB_EVENT_MASK_SUBSTRUCTURE_NOTIFY,
                   reinterpret_cast<const char *>(&message));
    xcb_flush(x);
}

void doubleClick(QPoint place)
{
    QApplication::setDoubleClickInterval(5000); // for a busy machine
    desktop().input().doubleClick(place);
}

/// Clicks and looks at pins as a person does: in pixels of the screen, y downwards.
struct Pinned {
    Clipboard clipboard;
    PinnedScreenshotWindowController pin;
    int closed = 0;

    explicit Pinned(PinnedMouseDoubleClickAction doubleClick = PinnedMouseDoubleClickAction::close)
        : pin({.image = picture(),
               .frame = ScreenSpace::current().fromQt(QRectF(300, 200, 400, 300)),
               .leftDoubleClickAction = doubleClick,
               .showsOpacityControl = true},
              clipboard)
    {
        QObject::connect(&pin, &PinnedScreenshotWindowController::closed, &pin, [this] { ++closed; });
        pin.showWindow();
        EXPECT_TRUE(waitUntil([&] { return color({310, 300}) == QColor(Qt::darkCyan); }));
    }

    [[nodiscard]] QRect frame() const { return ScreenSpace::current().toQt(pin.frame()).toRect(); }
    [[nodiscard]] static QColor color(QPoint place) { return desktop().screenshot().pixelColor(place); }
};

}

TEST(PinnedScreenshot, StaysAboveOtherWindowsOnEveryWorkspaceWithoutTakingTheKeyboard)
{
    QWidget typing;
    typing.setGeometry(200, 100, 700, 600);
    typing.show();
    typing.activateWindow();
    ASSERT_TRUE(waitUntil([&] { return typing.isActiveWindow(); }));

    const Pinned pinned;
    typing.raise();
    desktop().input().click({220, 650});
    EXPECT_TRUE(waitUntil([&] { return Pinned::color({310, 300}) == QColor(Qt::darkCyan); }));
    EXPECT_TRUE(typing.isActiveWindow());

    askWindowManager("_NET_NUMBER_OF_DESKTOPS", 2);
    askWindowManager("_NET_CURRENT_DESKTOP", 1);
    EXPECT_TRUE(waitUntil([&] { return Pinned::color({220, 650}) != typing.palette().window().color(); }));
    EXPECT_EQ(Pinned::color({310, 300}), QColor(Qt::darkCyan));
    askWindowManager("_NET_CURRENT_DESKTOP", 0);
}

TEST(PinnedScreenshot, IsOutOfSightWhereSomebodyNeedsWhatLiesBelow)
{
    Pinned pinned;
    const ScreenSpace space = ScreenSpace::current();
    const auto elsewhere = hidePinsOn(space.fromQt(QRectF(750, 200, 100, 300)));
    EXPECT_EQ(Pinned::color({310, 300}), QColor(Qt::darkCyan));
    auto hidden = hidePinsOn(space.fromQt(QRectF(600, 400, 300, 300)));
    EXPECT_TRUE(waitUntil([&] { return Pinned::color({310, 300}) != QColor(Qt::darkCyan); }));
    hidden.reset();
    EXPECT_TRUE(waitUntil([&] { return Pinned::color({310, 300}) == QColor(Qt::darkCyan); }));
    EXPECT_EQ(pinned.frame(), QRect(300, 200, 400, 300));
}

TEST(PinnedScreenshot, MovesToTheScreenThatIsLeft)
{
    const auto setMonitors = [](const QList<QStringList> &changes, qsizetype screens) {
        for (const QStringList &change : changes)
            QProcess::execute("xrandr", change);
        EXPECT_TRUE(waitUntil([&] { return QGuiApplication::screens().size() == screens; }));
    };
    setMonitors({{"--setmonitor", "right", "640/169x900/238+800+0", "screen"},
                 {"--setmonitor", "left", "800/212x900/238+0+0", "none"}},
                2);
    {
        const Pinned pinned;
        setMonitors({{"--delmonitor", "left"}}, 1);
        EXPECT_TRUE(waitUntil([&] { return pinned.frame().left() == 800; }));
    }
    setMonitors({{"--delmonitor", "right"}}, 1);
    EXPECT_TRUE(waitUntil([] { return QGuiApplication::primaryScreen()->geometry().width() == 1440; }));
}

TEST(PinnedScreenshot, FollowsTheMouseAndTheWheel)
{
    Pinned pinned;
    desktop().input().drag({500, 400}, {620, 470});
    EXPECT_TRUE(waitUntil([&] { return pinned.frame() == QRect(420, 270, 400, 300); }));

    desktop().input().wheel({0, 1});
    EXPECT_TRUE(waitUntil([&] { return pinned.frame() == QRect(404, 258, 432, 324); })) << "around its middle";
    QImage wide(800, 200, QImage::Format_RGB32);
    wide.fill(Qt::darkYellow);
    pinned.pin.replaceImage(wide, {});
    EXPECT_TRUE(waitUntil([&] { return pinned.frame().size() == QSize(432, 108); }));

    desktop().input().move(pinned.frame().center());
    EXPECT_TRUE(waitUntil([&] {
        desktop().input().wheel({0, -1});
        return pinned.frame().width() <= 44;
    })) << "a tenth is the least";
}

TEST(PinnedScreenshot, ClosesOnceByDoubleClickAndCopiesWhenAskedTo)
{
    Pinned pinned(PinnedMouseDoubleClickAction::copyAndClose);
    QApplication::clipboard()->clear();
    doubleClick({500, 400});
    ASSERT_TRUE(waitUntil([&] { return pinned.closed > 0; }));
    EXPECT_EQ(QApplication::clipboard()->image().convertToFormat(QImage::Format_RGB32), picture());
    pinned.pin.requestClose();
    EXPECT_EQ(pinned.closed, 1);
}

TEST(PinnedScreenshot, ItsOwnerMayDeleteItWhileItsMenuAsks)
{
    Clipboard clipboard;
    auto *pin = new PinnedScreenshotWindowController(
        {.image = picture(), .frame = ScreenSpace::current().fromQt(QRectF(300, 200, 400, 300))}, clipboard);
    bool deleted = false;
    QObject::connect(pin, &PinnedScreenshotWindowController::deleteRequested, pin, [&] {
        delete pin;
        deleted = true;
    });
    pin->showWindow();
    ASSERT_TRUE(waitUntil([&] { return Pinned::color({310, 300}) == QColor(Qt::darkCyan); }));
    desktop().input().click({400, 300}, Qt::RightButton);
    ASSERT_TRUE(waitUntil([] { return QApplication::activePopupWidget() != nullptr; }));
    desktop().input().key("Up"); // the last entry
    desktop().input().key("Return");
    EXPECT_TRUE(waitUntil([&] { return deleted; }));
    EXPECT_TRUE(waitUntil([] { return Pinned::color({310, 300}) != QColor(Qt::darkCyan); }));
}

TEST(PinnedText, IsResizedDraggedCopiedAndClosed)
{
    desktop().input().move({300, 200});
    ASSERT_TRUE(waitUntil([] { return QCursor::pos() == QPoint(300, 200); }));
    Clipboard clipboard;
    PinnedTextWindowController note({.text = "first\n<b>second</b>"}, clipboard);
    bool closed = false;
    QObject::connect(&note, &PinnedTextWindowController::closed, &note, [&] { closed = true; });
    note.showWindow();

    const auto frame = [] {
        const auto windows = desktop().windows();
        return windows.empty() ? QRect() : windows.back().frame;
    };
    ASSERT_TRUE(waitUntil([&] { return frame() == QRect(316, 216, 404, 216); })) << frame().width();
    desktop().input().drag({715, 427}, {665, 457});
    EXPECT_TRUE(waitUntil([&] { return frame() == QRect(316, 216, 354, 246); }));
    desktop().input().drag({665, 457}, {320, 220});
    EXPECT_TRUE(waitUntil([&] { return frame() == QRect(316, 216, 260, 140); }));
    desktop().input().drag({480, 235}, {580, 335});
    EXPECT_TRUE(waitUntil([&] { return frame() == QRect(416, 316, 260, 140); }));

    QApplication::clipboard()->clear();
    desktop().input().click({460, 337}); // the button in its bar
    EXPECT_TRUE(waitUntil([] { return QApplication::clipboard()->text() == "first\n<b>second</b>"; }));
    doubleClick({580, 335});
    EXPECT_TRUE(waitUntil([&] { return closed; }));
}
