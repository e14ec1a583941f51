#include "Glass/FloatingWindow.h"

#include "Glass/GlassAppearance.h"
#include "Glass/GlassBackdrop.h"
#include "Screen/OutdatedPlaces.h"
#include "Windows/ProgramWindows.h"
#include "Windows/WindowPresence.h"

#include <QApplication>
#include <QCursor>
#include <QPainter>
#include <QScreen>
#include <QTimer>
#include <QWindow>

#include <chrono>
#include <utility>

namespace duzedi {

using namespace std::chrono_literals;

namespace {

constexpr QMargins frame(4, 36, 4, 4); // at least what window managers draw around a window

}

FloatingWindow::FloatingWindow(QSize size, QWidget *parent)
    : QWidget(parent,
              Qt::Window | Qt::WindowTitleHint | Qt::WindowCloseButtonHint | Qt::WindowMinimizeButtonHint
                  | Qt::WindowStaysOnTopHint)
    , m_size(size)
{
    setAttribute(Qt::WA_QuitOnClose, false);
}

void FloatingWindow::place()
{
    const QScreen *screen = m_hasPlace ? this->screen() : QApplication::screenAt(QCursor::pos());
    if (!screen)
        screen = QApplication::primaryScreen();
    const QRect room = screen->availableGeometry().marginsRemoved(frame);
    setFixedSize(m_size.boundedTo(room.size()));
    if (!std::exchange(m_hasPlace, true))
        setGeometry(QRect(room.center() - rect().center(), size())); // without its frame, which Qt doesn't know yet

    if (isVisible())
        moveToCurrentWorkspace(*windowHandle());
}

void FloatingWindow::present()
{
    place();
    claimUserAction();
    showNormal();
    raise();
    activateWindow();
    // Some window managers let no program take the keyboard by itself. But here the user has asked for it.
    QTimer::singleShot(80ms, this, [this] {
        if (isVisible() && !isActiveWindow() && !QApplication::activeModalWidget())
            duzedi::activateWindow(static_cast<XWindow>(winId()));
    });
}

void FloatingWindow::presentQuietly()
{
    place();
    create();
    comeBack();
    raise();
}

void FloatingWindow::stepAside()
{
    hide();
    OutdatedPlaces::add(*this);
}

void FloatingWindow::comeBack()
{
    // Qt reads the widget's own attribute only when it makes the window.
    constexpr const char *keepsKeyboard = "_q_showWithoutActivating";
    windowHandle()->setProperty(keepsKeyboard, true);
    show();
    windowHandle()->setProperty(keepsKeyboard, false);
}

void FloatingWindow::paintEvent(QPaintEvent *)
{
    QPainter painter(this);
    paintGlassBackdrop(painter, rect(), glassTheme(*this));
}

}
