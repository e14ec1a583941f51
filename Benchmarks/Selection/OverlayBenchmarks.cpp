#include "Clipboard/Clipboard.h"
#include "Glass/GlassAppearance.h"
#include "Hotkeys/HotkeyRegistry.h"
#include "Pins/PinnedScreenshotWindowController.h"
#include "Screen/ScreenGrabber.h"
#include "Selection/SelectionOverlayContentView.h"
#include "Selection/SelectionOverlayCoordinator.h"
#include "Support/OtherProgram.h"
#include "Support/VirtualDesktop.h"
#include "Support/WaitUntil.h"
#include "X11/XConnection.h"

#include <QApplication>
#include <QMouseEvent>
#include <QScreen>

#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>

using namespace duzedi;
using duzedi::testing::VirtualDesktop;
using duzedi::testing::waitUntil;

namespace {

using Clock = std::chrono::steady_clock;

/// Waits until the server has done all that Qt asked of it.
void finishDrawing()
{
    xcb_connection_t *x = qApp->nativeInterface<QNativeInterface::QX11Application>()->connection();
    const XReply<xcb_get_input_focus_reply_t> reply(xcb_get_input_focus_reply(x, xcb_get_input_focus(x), nullptr));
}

class PaintWatch : public QObject {
public:
    PaintWatch() { qApp->installEventFilter(this); }
    bool painted = false;

private:
    bool eventFilter(QObject *watched, QEvent *event) override
    {
        painted = painted || (event->type() == QEvent::Paint && static_cast<QWidget *>(watched)->isWindow());
        return false;
    }
};

/// From the press of the shortcut until the window that `show` opens is painted on the screen.
void fromKeyToWindow(benchmark::State &state, HotkeyRegistry &hotkeys, const std::function<void()> &show,
                     const std::function<void()> &close)
{
    const auto handle = hotkeys.add({"4", HotkeyModifiers::command | HotkeyModifiers::option}, show);
    std::vector<double> times;
    for (auto _ : state) {
        PaintWatch watch;
        const auto start = Clock::now();
        VirtualDesktop::shared().input().key("ctrl+alt+4");
        if (!waitUntil([&] { return watch.painted; }))
            state.SkipWithError("nothing was painted");
        finishDrawing();
        times.push_back(std::chrono::duration<double, std::milli>(Clock::now() - start).count());
        state.SetIterationTime(times.back() / 1000);
        close();
        const auto closed = Clock::now(); // nobody takes screenshots faster than this
        (void)waitUntil([&] { return Clock::now() - closed > std::chrono::milliseconds(400); });
        finishDrawing();
    }
    std::sort(times.begin(), times.end());
    state.counters["best"] = times.front();
    state.counters["median"] = times[times.size() / 2]; // the mean tells more of what else the machine does
}

void emptyFullScreenWindow(benchmark::State &state)
{
    HotkeyRegistry hotkeys;
    std::unique_ptr<QWidget> window;
    const auto show = [&] {
        window = std::make_unique<QWidget>(nullptr, Qt::FramelessWindowHint | Qt::BypassWindowManagerHint);
        window->setGeometry(QGuiApplication::primaryScreen()->geometry());
        window->show();
    };
    fromKeyToWindow(state, hotkeys, show, [&] { window.reset(); });
}
BENCHMARK(emptyFullScreenWindow)->Unit(benchmark::kMillisecond)->UseManualTime()->MinWarmUpTime(0.5)->MinTime(3);

/// Must stay below 1.5 times the empty window.
void selectionOverlay(benchmark::State &state)
{
    HotkeyRegistry hotkeys;
    Clipboard clipboard;
    SelectionOverlayCoordinator coordinator(hotkeys, clipboard);
    const SelectionOverlayConfiguration configuration{.prompt = "Drag to select an area", .showsMagnifier = true};
    fromKeyToWindow(
        state, hotkeys, [&] { coordinator.beginSelection(configuration, {}, {}); },
        [&] { coordinator.closeActiveSelection("next"); });
}
BENCHMARK(selectionOverlay)->Unit(benchmark::kMillisecond)->UseManualTime()->MinWarmUpTime(0.5)->MinTime(3);

/// The same with the pointer on a pin, whose controls must not be in the picture.
void selectionOverlayOverPin(benchmark::State &state)
{
    const ScreenInfo screen = ScreenSpace::current().screens().front();
    HotkeyRegistry hotkeys;
    Clipboard clipboard;
    SelectionOverlayCoordinator coordinator(hotkeys, clipboard);
    QImage picture(600, 400, QImage::Format_RGB32);
    picture.fill(Qt::darkCyan);
    PinnedScreenshotWindowController pin(
        {.image = picture, .frame = ScreenSpace::current().fromPixels({300, 300, 600, 400})}, clipboard);
    pin.showWindow();
    const SelectionOverlayConfiguration configuration{.prompt = "Drag to select an area", .showsMagnifier = true};
    auto enterPin = [step = 0]() mutable {
        VirtualDesktop::shared().input().move({500 + ++step % 50, 500});
        (void)waitUntil([] {
            const QWidgetList windows = QApplication::topLevelWidgets();
            return std::any_of(windows.begin(), windows.end(),
                               [](const QWidget *window) { return window->isVisible() && window->underMouse(); });
        });
    };
    enterPin();
    fromKeyToWindow(
        state, hotkeys, [&] { coordinator.beginSelection(configuration, {}, {}); },
        [&] {
            coordinator.closeActiveSelection("next");
            enterPin();
        });
}
BENCHMARK(selectionOverlayOverPin)->Unit(benchmark::kMillisecond)->UseManualTime()->MinWarmUpTime(0.5)->MinTime(3);

/// One step of a quick drag across the whole screen. Must stay below 8 ms.
void dragStep(benchmark::State &state)
{
    const ScreenInfo screen = ScreenSpace::current().screens().front();
    Clipboard clipboard;
    SelectionOverlayContentView view({.showsActionButtons = true, .showsMagnifier = true}, screen,
                                     ScreenGrabber::grab(screen.pixels).value(), clipboard);
    PaintWatch watch;
    view.open();
    if (!waitUntil([&] { return watch.painted; }))
        state.SkipWithError("nothing was painted");

    const QPointF start(100, 100);
    const auto send = [&](QEvent::Type type, QPointF point) {
        QMouseEvent event(type, point, point, Qt::LeftButton, Qt::LeftButton, Qt::NoModifier);
        QApplication::sendEvent(&view, &event);
    };
    send(QEvent::MouseButtonPress, start);
    double progress = 0;
    for (auto _ : state) {
        progress = progress < 1 ? progress + 0.02 : 0.1;
        send(QEvent::MouseMove, start + QPointF(screen.frame.width - 200, screen.frame.height - 200) * progress);
        finishDrawing();
    }
}
BENCHMARK(dragStep)->Unit(benchmark::kMillisecond)->UseRealTime()->MinWarmUpTime(0.2);

}

/// On a screen of 2560x1440, or of 3840x2160 with LARGE_SCREEN set.
int main(int argc, char **argv)
{
    VirtualDesktop desktop({.screen = qEnvironmentVariableIsSet("LARGE_SCREEN") ? QSize(3840, 2160) : QSize(2560, 1440),
                            .compositing = qEnvironmentVariableIsSet("COMPOSITING")});
    desktop.enter();
    QApplication application(argc, argv);
    QApplication::setQuitOnLastWindowClosed(false);
    GlassAppearance::shared().install();
    const duzedi::testing::OtherProgram program({.pixels = {100, 100, 1600, 1000}});
    benchmark::Initialize(&argc, argv);
    benchmark::RunSpecifiedBenchmarks();
}
