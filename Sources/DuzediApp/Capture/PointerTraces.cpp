#include "Capture/PointerTraces.h"

#include "Screen/ScreenGrabber.h"
#include "Screen/ScreenSpace.h"
#include "Windows/WindowPresence.h"

#include <QApplication>
#include <QDeadlineTimer>
#include <QWidget>
#include <QWindow>

#include <chrono>
#include <thread>

namespace duzedi {

using namespace std::chrono_literals;

namespace {

/// A compositing manager shows a change one or two frames later.
constexpr auto patience = 200ms;

void leaveWindow(QWidget &window, const ScreenInfo &screen)
{
    const Rect frame = ScreenSpace::current().fromQt(QRectF(window.geometry()));
    const QRect pixels = ScreenSpace::current().toPixels(frame).toAlignedRect() & screen.pixels;
    if (pixels.isEmpty())
        return;
    const auto look = [&] { return window.grab().toImage(); };
    const auto shown = [&] { return ScreenGrabber::grab(pixels).value_or(QImage()); };

    const QImage lookBefore = look();
    const QImage shownBefore = shown();
    QEvent leave(QEvent::Leave);
    QCoreApplication::sendEvent(window.windowHandle(), &leave);
    if (look() == lookBefore)
        return;
    window.repaint();
    finishPainting();
    const QDeadlineTimer limit(patience);
    while (!shownBefore.isNull() && shown() == shownBefore && !limit.hasExpired())
        std::this_thread::sleep_for(1ms);
}

}

void clearPointerTraces(const ScreenInfo &screen)
{
    QWidgetList windows = QApplication::topLevelWidgets();
    windows.removeIf([](QWidget *window) { return !window->isVisible() || !ScreenGrabber::isCaptured(*window); });
    finishPainting();
    // Tool tips take their time to fade away, and one that appears now must not pass for a change of the window below.
    for (QWidget *window : windows) {
        if (window->windowType() == Qt::ToolTip)
            ScreenGrabber::neverCapture(window);
    }
    for (QWidget *window : windows) {
        if (window->underMouse())
            leaveWindow(*window, screen);
    }
}

}
