#include "Pins/PinnedScreenshotWindow.h"

#include "Glass/GlassAppearance.h"
#include "Screen/ScreenSpace.h"
#include "Windows/WindowPresence.h"

#include <QCloseEvent>
#include <QGuiApplication>
#include <QPainter>
#include <QVBoxLayout>
#include <QWheelEvent>
#include <QWindow>

#include <chrono>

namespace duzedi {

using namespace std::chrono_literals;

// An ordinary window, not a tool: some desktops hide the tool windows of every program but the active one.
PinnedScreenshotWindow::PinnedScreenshotWindow(QWidget *content, const Rect &frame)
    : GlassFloatingPanel(nullptr, Qt::Window | Qt::WindowStaysOnTopHint)
{
    setAttribute(Qt::WA_ShowWithoutActivating);
    setAttribute(Qt::WA_QuitOnClose, false);
    setSurface({.cornerRadius = 10});
    auto *layout = new QVBoxLayout(this);
    layout->setContentsMargins({});
    layout->setSizeConstraint(QLayout::SetNoConstraint);
    layout->addWidget(content);
    setFrame(frame);
    connect(qGuiApp, &QGuiApplication::screenRemoved, &m_screenCheck, qOverload<>(&QTimer::start));
    m_screenCheck.setSingleShot(true);
    m_screenCheck.setInterval(500ms); // window managers move their windows by themselves first
    connect(&m_screenCheck, &QTimer::timeout, this, &PinnedScreenshotWindow::returnToScreen);
}

/// From where no screen is any more. Window managers often leave no more than an edge to be seen.
void PinnedScreenshotWindow::returnToScreen()
{
    const Rect place = frame();
    const ScreenSpace space = ScreenSpace::current();
    const ScreenInfo *screen = space.screenFor(place);
    if (screen && place.intersection(screen->visibleFrame).area() < place.area() / 2)
        setFrame(place.movedInside(screen->visibleFrame));
}

Rect PinnedScreenshotWindow::frame() const
{
    return ScreenSpace::current().fromQt(QRectF(panelFrame()));
}

void PinnedScreenshotWindow::setFrame(const Rect &frame)
{
    setPanelFrame(ScreenSpace::current().toQt(frame).toAlignedRect());
}

double PinnedScreenshotWindow::shownCornerRadius() const
{
    return GlassAppearance::shared().isComposited() ? surface().cornerRadius : 0;
}

void PinnedScreenshotWindow::beginMove(QPointF globalPointer)
{
    m_grabbedAt = globalPointer - panelFrame().topLeft();
}

void PinnedScreenshotWindow::continueMove(QPointF globalPointer)
{
    if (m_grabbedAt)
        movePanel((globalPointer - *m_grabbedAt).toPoint());
}

void PinnedScreenshotWindow::endMove()
{
    m_grabbedAt.reset();
}

void PinnedScreenshotWindow::closeOnce()
{
    if (std::exchange(m_didClose, true))
        return;
    hide();
    Q_EMIT closed();
}

void PinnedScreenshotWindow::paintEvent(QPaintEvent *)
{
    if (!GlassAppearance::shared().isComposited())
        return;
    SoftShadow shadow = surface().box(glassTheme(*this)).shadow;
    shadow.color = QColor(0, 0, 0, 72); // sets a white page off from a white window
    QPainter painter(this);
    shadow.paintAround(painter, panelRect(), surface().cornerRadius);
}

void PinnedScreenshotWindow::showEvent(QShowEvent *event)
{
    floatOnEveryWorkspace(*windowHandle());
    GlassFloatingPanel::showEvent(event);
}

/// Here rather than in the content: of several quick turns the later ones still have places of the window before it
/// shrank, where there is no content any more.
void PinnedScreenshotWindow::wheelEvent(QWheelEvent *event)
{
    if (const int delta = event->angleDelta().y(); delta != 0)
        Q_EMIT wheelTurned(delta);
}

/// The window manager's own ways to close a window, such as Alt+F4.
void PinnedScreenshotWindow::closeEvent(QCloseEvent *event)
{
    event->accept();
    closeOnce();
}

}
