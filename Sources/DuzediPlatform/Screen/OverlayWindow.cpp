#include "Screen/OverlayWindow.h"

#include "Appearance/WindowSurfaceHints.h"
#include "Desktop/DesktopOverview.h"

#include <QApplication>
#include <QScreen>
#include <QWindow>

#include <chrono>

namespace duzedi {

using namespace std::chrono_literals;

OverlayWindow::OverlayWindow(const ScreenInfo &screen)
    : m_screen(screen)
{
    setWindowFlags(Qt::Window | Qt::FramelessWindowHint | Qt::BypassWindowManagerHint);
    setAttribute(Qt::WA_OpaquePaintEvent);
    setAttribute(Qt::WA_QuitOnClose, false);
    setFocusPolicy(Qt::StrongFocus);
    setMouseTracking(true);
    m_keyboardRetry.setInterval(10ms);
    connect(&m_keyboardRetry, &QTimer::timeout, this, &OverlayWindow::holdKeyboard);

    if (QScreen *covered = qtScreen(screen.displayID)) {
        setScreen(covered);
        setGeometry(covered->geometry());
        connect(covered, &QScreen::geometryChanged, this, &OverlayWindow::screenChanged);
        connect(covered, &QObject::destroyed, this, &OverlayWindow::screenChanged);
    }
}

void OverlayWindow::open()
{
    // A dialog that waits for an answer would keep the events of all other windows to itself.
    if (QApplication::activeModalWidget())
        setWindowModality(Qt::ApplicationModal);
    winId();
    setOwnShadowMargins(*windowHandle(), {}); // none on the screens beside this one
    avoidAnimations(*windowHandle());
    show();
    leaveDesktopOverview();
    raise();
    holdKeyboard();
    connect(qGuiApp, &QGuiApplication::focusWindowChanged, this, &OverlayWindow::takeKeyboardFrom);
}

void OverlayWindow::stopInput()
{
    disconnect(qGuiApp, nullptr, this, nullptr);
    m_keyboardRetry.stop();
    if (windowHandle())
        windowHandle()->setKeyboardGrabEnabled(false);
    setAttribute(Qt::WA_TransparentForMouseEvents);
}

/// When another program's menu closes under the overlay, the window manager may activate a window of ours. Qt would
/// give it the keys then, whoever has grabbed the keyboard last.
void OverlayWindow::takeKeyboardFrom(const QWindow *window)
{
    if (!window || window == windowHandle())
        return;
    windowHandle()->setKeyboardGrabEnabled(false);
    holdKeyboard();
}

/// Another program may still have the keyboard: a menu that closes, the shortcut's own grab.
void OverlayWindow::holdKeyboard()
{
    if (windowHandle()->setKeyboardGrabEnabled(true))
        m_keyboardRetry.stop();
    else
        m_keyboardRetry.start();
}

}
