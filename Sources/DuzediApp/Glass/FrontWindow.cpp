#include "Glass/FrontWindow.h"

#include "Windows/ProgramWindows.h"
#include "Windows/WindowPresence.h"

#include <QApplication>
#include <QTimer>
#include <QWidget>

#include <chrono>

namespace duzedi {

using namespace std::chrono_literals;

void bringToFront(QWidget &window)
{
    if (window.isVisible())
        moveToCurrentWorkspace(*window.windowHandle());
    claimUserAction();
    window.setWindowState(window.windowState() & ~Qt::WindowMinimized);
    window.show();
    window.raise();
    window.activateWindow();
    // Some window managers let no program take the keyboard by itself. But here the user has asked for it.
    QTimer::singleShot(80ms, &window, [&window] {
        if (window.isVisible() && !window.isActiveWindow() && !QApplication::activeModalWidget())
            activateWindow(static_cast<XWindow>(window.winId()));
    });
}

}
