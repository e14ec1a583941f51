#include "Recording/PostProcessingWindow.h"

#include "Glass/GlassAppearance.h"
#include "Glass/GlassBackdrop.h"
#include "Windows/WindowPresence.h"

#include <QApplication>
#include <QCloseEvent>
#include <QPainter>
#include <QScreen>
#include <QWindow>

#include <utility>

namespace duzedi {

namespace {

constexpr QSize smallest(920, 560);
constexpr QSize standard(1040, 640);
constexpr QMargins windowFrame(4, 36, 4, 4); // at least what window managers draw around a window

}

PostProcessingWindow::PostProcessingWindow()
    : QWidget(nullptr, Qt::Window | Qt::CustomizeWindowHint | Qt::WindowTitleHint | Qt::WindowMinimizeButtonHint)
{
    setAttribute(Qt::WA_QuitOnClose, false);
}

void PostProcessingWindow::presentToFront()
{
    if (!std::exchange(m_hasPlace, true)) {
        const QScreen *screen = QApplication::screenAt(QCursor::pos());
        if (!screen)
            screen = QApplication::primaryScreen();
        const QRect room = screen->availableGeometry().marginsRemoved(windowFrame);
        setMinimumSize(smallest.boundedTo(room.size()));
        resize(standard.boundedTo(room.size()));
        move(room.center() - rect().center());
    } else if (isVisible()) {
        moveToCurrentWorkspace(*windowHandle());
    }
    claimUserAction();
    showNormal();
    raise();
    activateWindow();
}

void PostProcessingWindow::paintEvent(QPaintEvent *)
{
    QPainter painter(this);
    paintGlassBackdrop(painter, rect(), glassTheme(*this));
}

void PostProcessingWindow::closeEvent(QCloseEvent *event)
{
    event->accept();
    Q_EMIT closed();
}

}
