#include "Capture/PointerTraces.h"

#include "Screen/OutdatedPlaces.h"
#include "Screen/ScreenGrabber.h"
#include "Windows/WindowPresence.h"

#include <QApplication>
#include <QWidget>
#include <QWindow>

namespace duzedi {

namespace {

void leave(QWidget &window)
{
    const QImage before = window.grab().toImage();
    QEvent leaving(QEvent::Leave);
    QCoreApplication::sendEvent(window.windowHandle(), &leaving);
    if (window.grab().toImage() == before)
        return;
    window.repaint();
    OutdatedPlaces::add(window);
}

}

void clearPointerTraces()
{
    for (QWidget *window : QApplication::topLevelWidgets()) {
        if (!window->isVisible() || !ScreenGrabber::isCaptured(*window))
            continue;
        if (window->windowType() == Qt::ToolTip) {
            OutdatedPlaces::add(*window);
            window->hide(); // what it covers can't always be painted: not every wallpaper can be read
        } else if (window->underMouse()) {
            leave(*window);
        }
    }
    finishPainting();
}

}
