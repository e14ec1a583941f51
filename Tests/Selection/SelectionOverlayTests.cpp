#include "Selection/SelectionOverlayCoordinator.h"

#include "Capture/ScreenCaptureContext.h"
#include "Clipboard/Clipboard.h"
#include "Hotkeys/HotkeyRegistry.h"
#include "Pins/PinnedScreenshotWindowController.h"
#include "Screen/ScreenGrabber.h"
#include "Support/OtherProgram.h"
#include "Support/VirtualDesktop.h"
#include "Support/WaitUntil.h"
#include "X11/XConnection.h"

#include <QApplication>
#include <QClipboard>
#include <QWidget>
#include <QWindow>

#include <algorithm>
#include <gtest/gtest.h>

using namespace duzedi;
using duzedi::testing::OtherProgram;
using duzedi::testing::VirtualDesktop;
using duzedi::testing::waitUntil;

namespace {

/// Whether another program can have the keyboard, which it gives back at once.
bool keyboardIsFree()
{
    XConnection &x = *XConnection::ofThisThread();
    const auto cookie =
        xcb_grab_keyboard(x, false, x.root(), XCB_CURRENT_TIME, XCB_GRAB_MODE_ASYNC, XCB_GRAB_MODE_ASYNC);
    const XReply<xcb_grab_keyboard_reply_t> reply(xcb_grab_keyboard_reply(x, cookie, nullptr));
    xcb_ungrab_keyboard(x, XCB_CURRENT_TIME);
    xcb_flush(x);
    return reply && reply->status == XCB_GRAB_STATUS_SUCCESS;
}

/// A selection on the last screen, above a window that shows a colour of its own for each pixel.
class SelectionOverlay : public ::testing::Test {
protected:
    SelectionOverlay()
    {
        configuration.prompt = "Choose";
        configuration.preferredScreenFrame = screen.frame;
        configuration.smartSnapEnabled = false;
        pointAt({5, 400});
        EXPECT_TRUE(waitUntil([this] { return ScreenGrabber::grab(program.pixels()) == program.content(); }));
    }

    ~SelectionOverlay() override { EXPECT_TRUE(waitUntil(keyboardIsFree)) << "the keyboard stayed grabbed"; }

    void begin()
    {
        coordinator.beginSelection(
            configuration, [this](const ScreenSelectionResult &selected) { results.push_back(selected); },
            [this] { ++cancels; });
        ASSERT_TRUE(waitUntil([] { return !keyboardIsFree(); }));
    }

    [[nodiscard]] QPoint pixel(QPoint point) const
    {
        return screen.pixels.topLeft() + (QPointF(point) * screen.scale).toPoint();
    }
    void pointAt(QPoint point) { input.move(pixel(point)); }
    void drag(QPoint from, QPoint to) { input.drag(pixel(from), pixel(to)); }

    /// The only answer, with the picture of what was selected.
    [[nodiscard]] std::pair<ScreenSelectionResult, QImage> answer()
    {
        EXPECT_TRUE(waitUntil([this] { return !results.empty(); }));
        QApplication::processEvents();
        EXPECT_EQ(results.size(), 1u);
        if (results.empty())
            return {};
        const ScreenSelectionResult &result = results.front();
        const ScreenCaptureContext context{screen, screen.frame, screen.pixels};
        const auto crop = context.crop(result.rect, result.screenSnapshotImage.size());
        return {result, result.screenSnapshotImage.copy(crop.value_or(QRect()))};
    }

    ScreenInfo screen = ScreenSpace::current().screens().back();
    OtherProgram program{{.pixels = QRect(pixel({100, 100}), QSize(450, 300)), .tint = 90, .title = "Other"}};
    duzedi::testing::DesktopInput &input = VirtualDesktop::shared().input();
    HotkeyRegistry hotkeys;
    Clipboard clipboard;
    SelectionOverlayCoordinator coordinator{hotkeys, clipboard};
    SelectionOverlayConfiguration configuration;
    std::vector<ScreenSelectionResult> results;
    int cancels = 0;
};

TEST_F(SelectionOverlay, ADragGivesExactlyItsPixels)
{
    begin();
    drag({120, 110}, {220, 190});
    const auto [result, picture] = answer();
    EXPECT_EQ(result.rect, Rect(screen.frame.x + 120, screen.frame.maxY() - 190, 100, 80));
    EXPECT_EQ(result.captureSource, SelectionCaptureSource());
    const QRect inProgram(pixel({120, 110}) - program.pixels().topLeft(), QSize(100, 80) * screen.scale);
    EXPECT_EQ(picture, program.content().copy(inProgram));
    EXPECT_EQ(cancels, 0);
}

TEST_F(SelectionOverlay, ShowsAPinWithoutWhatAppearsUnderThePointer)
{
    const QRect pixels(pixel({200, 150}), QSize(200, 160) * screen.scale);
    QImage image(pixels.size(), QImage::Format_RGB32);
    image.fill(Qt::darkCyan);
    const Rect frame = ScreenSpace::current().fromPixels(pixels);
    PinnedScreenshotWindowController pin({.image = image, .frame = frame}, clipboard);
    pin.showWindow();
    const QRect inside = pixels.marginsRemoved({12, 12, 12, 12});
    const QImage bare = image.copy(QRect(QPoint(), inside.size()));
    const auto shown = [&] { return ScreenGrabber::grab(inside).value_or(QImage()); };
    ASSERT_TRUE(waitUntil([&] { return shown() == bare; }));
    // All of them: they may reach the screen piece by piece.
    const auto showsControls = [&] {
        QWidget *window = QApplication::topLevelAt(QCursor::pos());
        const QImage now = shown();
        if (!window || now == bare)
            return false;
        const ScreenSpace space = ScreenSpace::current();
        const QRect place = space.toPixels(space.fromQt(QRectF(window->geometry()))).toAlignedRect();
        const QImage painted = window->grab().toImage().copy(inside.translated(-place.topLeft()));
        return painted.convertToFormat(now.format()) == now;
    };
    pointAt({250, 250});
    ASSERT_TRUE(waitUntil(showsControls));
    pointAt({375, 170}); // the closing button, which then tells its name
    const auto hasToolTip = [] {
        const auto windows = QApplication::topLevelWidgets();
        return std::any_of(windows.begin(), windows.end(), [](const QWidget *window) {
            return window->isVisible() && window->windowType() == Qt::ToolTip;
        });
    };
    ASSERT_TRUE(waitUntil(hasToolTip));

    begin();
    EXPECT_FALSE(hasToolTip()) << "the picture has a hole there where the wallpaper can't be read";
    drag({180, 120}, {350, 280});
    static_cast<void>(answer());
    EXPECT_EQ(results.front().screenSnapshotImage.copy(inside.translated(-screen.pixels.topLeft())), bare);
    results.clear(); // the pointer rests on the pin
    EXPECT_TRUE(waitUntil(showsControls));
}

TEST_F(SelectionOverlay, ADragReachesTheLastPixelOfTheScreen)
{
    begin();
    input.drag(pixel({200, 200}), screen.pixels.bottomRight());
    EXPECT_EQ(
        answer().first.rect,
        Rect::between({screen.frame.x + 200, screen.frame.maxY() - 200}, {screen.frame.maxX(), screen.frame.minY()}));
}

TEST_F(SelectionOverlay, EscapeEndsItInTheMiddleOfADrag)
{
    begin();
    input.move(pixel({120, 110}));
    input.press();
    input.move(pixel({300, 300}));
    input.key("Escape");
    EXPECT_TRUE(waitUntil([this] { return cancels == 1; }));
    input.release();
    EXPECT_TRUE(waitUntil([] { return !QApplication::topLevelAt(QCursor::pos()); }));
    EXPECT_FALSE(coordinator.isSelecting());
    EXPECT_TRUE(results.empty());
}

TEST_F(SelectionOverlay, AClickOnAWindowSelectsAllOfIt)
{
    configuration.smartSnapEnabled = true;
    begin();
    // The list comes a moment later; until then a click selects nothing.
    EXPECT_TRUE(waitUntil([this] {
        input.click(pixel({200, 200}));
        return waitUntil([this] { return !results.empty(); }, std::chrono::milliseconds(200));
    }));
    const auto [result, picture] = answer();
    EXPECT_EQ(result.captureSource.windowID, program.window());
    EXPECT_EQ(result.captureSource.inFullView, program.pixels());
    EXPECT_EQ(result.rect, ScreenSpace::current().fromPixels(program.pixels()).integral());
}

TEST_F(SelectionOverlay, TheWholeScreenIsSelectedByItsShortcutAndByItsCorners)
{
    configuration.fullScreenSelectionHotkey = HotkeyConfiguration{"F", HotkeyModifiers::command};
    for (const bool byKey : {true, false}) {
        results.clear();
        begin();
        if (byKey)
            input.key("ctrl+f");
        else
            input.click(screen.pixels.topRight());
        EXPECT_EQ(answer().first.rect, screen.frame);
    }
}

TEST_F(SelectionOverlay, ReturnConfirmsAnAdjustedSelectionOnce)
{
    configuration.autoConfirmOnMouseUp = false;
    configuration.showsActionButtons = true;
    begin();
    drag({120, 110}, {220, 190});
    drag({170, 150}, {180, 170});
    input.key("Return");
    input.key("Return");
    input.key("Escape");
    EXPECT_EQ(answer().first.rect, Rect(screen.frame.x + 130, screen.frame.maxY() - 210, 100, 80));
    EXPECT_EQ(cancels, 0);
}

TEST_F(SelectionOverlay, CopiesTheColourUnderThePointer)
{
    configuration.showsMagnifier = true;
    begin();
    pointAt({140, 120});
    const QPoint inProgram = pixel({140, 120}) - program.pixels().topLeft();
    const QString expected = program.content().pixelColor(inProgram).name().toUpper();
    EXPECT_TRUE(waitUntil([&] {
        input.key("ctrl+c");
        return QApplication::clipboard()->text() == expected;
    }));
    EXPECT_TRUE(clipboard.writeTracker().consumePolicy(clipboard.changeCount()));
    input.key("Escape");
    EXPECT_TRUE(waitUntil([this] { return cancels == 1; }));
}

TEST_F(SelectionOverlay, GlobalShortcutsGoOnAndCanCloseIt)
{
    const auto handle = hotkeys.add({"4", HotkeyModifiers::command | HotkeyModifiers::option},
                                    [this] { coordinator.closeActiveSelection("pressed again"); });
    begin();
    input.key("ctrl+alt+4");
    EXPECT_TRUE(waitUntil([this] { return !coordinator.isSelecting(); }));
    EXPECT_EQ(cancels, 0);
    begin(); // and the next one opens
    input.key("Escape");
    EXPECT_TRUE(waitUntil([this] { return cancels == 1; }));
}

TEST_F(SelectionOverlay, KeepsTheKeyboardWhenAnotherWindowOfOursIsActivated)
{
    QWidget pin(nullptr, Qt::FramelessWindowHint);
    pin.setAttribute(Qt::WA_ShowWithoutActivating);
    pin.setGeometry(10, 10, 100, 100);
    pin.show();
    ASSERT_TRUE(waitUntil([&] { return pin.windowHandle()->isExposed(); }));
    begin();
    bool wasActivated = false;
    QObject::connect(qApp, &QGuiApplication::focusWindowChanged, &pin,
                     [&](const QWindow *window) { wasActivated |= window == pin.windowHandle(); });
    XConnection &x = *XConnection::ofThisThread(); // as window managers do when the active window closes
    xcb_set_input_focus(x, XCB_INPUT_FOCUS_PARENT, static_cast<XWindow>(pin.winId()), XCB_CURRENT_TIME);
    xcb_flush(x);
    ASSERT_TRUE(waitUntil([&] { return wasActivated; }));
    input.key("Escape");
    EXPECT_TRUE(waitUntil([this] { return cancels == 1; }, std::chrono::seconds(5)));
    coordinator.closeActiveSelection({});
}

TEST_F(SelectionOverlay, WaitsForAProgramThatStillHoldsTheKeyboard)
{
    XConnection &x = *XConnection::ofThisThread();
    const auto cookie =
        xcb_grab_keyboard(x, false, x.root(), XCB_CURRENT_TIME, XCB_GRAB_MODE_ASYNC, XCB_GRAB_MODE_ASYNC);
    const XReply<xcb_grab_keyboard_reply_t> reply(xcb_grab_keyboard_reply(x, cookie, nullptr));
    coordinator.beginSelection(configuration, {}, [this] { ++cancels; });
    QApplication::processEvents();
    xcb_ungrab_keyboard(x, XCB_CURRENT_TIME);
    xcb_flush(x);
    EXPECT_TRUE(waitUntil([this] {
        input.key("Escape");
        return cancels == 1;
    }));
}

}
