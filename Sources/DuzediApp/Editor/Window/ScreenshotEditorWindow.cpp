#include "Editor/Window/ScreenshotEditorWindow.h"

#include "Appearance/WindowSurfaceHints.h"

#include <QCloseEvent>
#include <QScreen>
#include <QTimer>
#include <QWindow>

namespace duzedi {

namespace {

/// GNOME lets other windows grow and shrink when they open and close, which looks as if the whole screen did. KDE would
/// hide utilities while another program is in use.
bool isUtility()
{
    return qgetenv("XDG_CURRENT_DESKTOP").split(':').contains("GNOME");
}

}

ScreenshotEditorWindow::ScreenshotEditorWindow(QScreen *screen, QWidget *canvas)
    : QWidget(nullptr, Qt::Window | Qt::FramelessWindowHint)
    , m_canvas(canvas)
{
    setAttribute(Qt::WA_OpaquePaintEvent);
    setAttribute(Qt::WA_QuitOnClose, false);
    setAttribute(Qt::WA_X11NetWmWindowTypeUtility, isUtility());
    canvas->setParent(this);
    setFocusProxy(canvas);
    if (screen) {
        setScreen(screen);
        setGeometry(screen->geometry());
        // The desktop got another scale: the window still covers the screen, but with other points.
        connect(screen, &QScreen::geometryChanged, this, [this](const QRect &frame) { setGeometry(frame); });
    }
    winId();
    avoidAnimations(*windowHandle());
    windowHandle()->installEventFilter(this);
}

void ScreenshotEditorWindow::open()
{
    showFullScreen();
    raise();
    activateWindow();
}

bool ScreenshotEditorWindow::eventFilter(QObject *watched, QEvent *event)
{
    if (event->type() == QEvent::Expose && windowHandle()->isExposed()) {
        m_hasAppeared = true;
        QTimer::singleShot(0, this, &ScreenshotEditorWindow::appeared); // it paints itself while it handles this event
    }
    return QWidget::eventFilter(watched, event);
}

/// GNOME and Xfce leave pins and the like also above a full-screen window, so above the toolbar. It has to give way to
/// a program that the user turns to, though. Xfce doesn't take the wish before the window is shown.
void ScreenshotEditorWindow::changeEvent(QEvent *event)
{
    if (event->type() == QEvent::ActivationChange && isVisible()) {
        windowHandle()->setFlag(Qt::WindowStaysOnTopHint, isActiveWindow());
        // Qt forgets the type when a flag changes.
        setAttribute(Qt::WA_X11NetWmWindowTypeUtility, false);
        setAttribute(Qt::WA_X11NetWmWindowTypeUtility, isUtility());
    }
    QWidget::changeEvent(event);
}

void ScreenshotEditorWindow::resizeEvent(QResizeEvent *)
{
    m_canvas->setGeometry(rect());
}

void ScreenshotEditorWindow::closeEvent(QCloseEvent *event)
{
    event->ignore(); // the owner decides
    Q_EMIT closeRequested();
}

void ScreenshotEditorWindow::hideEvent(QHideEvent *event)
{
    if (!event->spontaneous()) // else only minimised
        m_hasAppeared = false;
}

}
