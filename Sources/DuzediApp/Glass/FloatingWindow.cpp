#include "Glass/FloatingWindow.h"

#include "Glass/FrontWindow.h"
#include "Glass/GlassAppearance.h"
#include "Glass/GlassBackdrop.h"
#include "Screen/OutdatedPlaces.h"
#include "Windows/WindowPresence.h"

#include <QApplication>
#include <QCursor>
#include <QPainter>
#include <QScreen>
#include <QWindow>

#include <utility>

namespace duzedi {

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
    bringToFront(*this);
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
