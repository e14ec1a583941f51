#include "Glass/GlassPopover.h"

#include <QGuiApplication>
#include <QMouseEvent>
#include <QScreen>
#include <QVBoxLayout>

#include <algorithm>

namespace duzedi {

namespace {

constexpr int gap = 6;
constexpr int screenMargin = 8;

}

GlassPopover::GlassPopover(QWidget *content, QWidget *parent)
    : GlassFloatingPanel(parent, Qt::Popup)
{
    setSurface({12, 18, 8, std::nullopt});
    auto *layout = new QVBoxLayout(this);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->addWidget(content);
}

void GlassPopover::showBeside(const QRect &anchor)
{
    ensurePolished();
    const QSize size = panelSizeHint();
    const QScreen *screen = QGuiApplication::screenAt(anchor.center());
    if (!screen)
        screen = QGuiApplication::primaryScreen();
    const QRect room =
        screen->availableGeometry().marginsRemoved({screenMargin, screenMargin, screenMargin, screenMargin});

    const int roomBelow = room.bottom() - anchor.bottom() - gap;
    const int roomAbove = anchor.top() - gap - room.top();
    const bool below = roomBelow >= size.height() || roomBelow >= roomAbove;
    QRect frame(QPoint(anchor.center().x() - size.width() / 2,
                       below ? anchor.bottom() + 1 + gap : anchor.top() - gap - size.height()),
                size);
    frame.moveLeft(std::max(room.left(), std::min(frame.left(), room.right() + 1 - size.width())));
    frame.moveTop(std::max(room.top(), std::min(frame.top(), room.bottom() + 1 - size.height())));
    setPanelFrame(frame);
    show();
}

void GlassPopover::mousePressEvent(QMouseEvent *event)
{
    // Qt counts the shadow as a part of the window.
    if (panelRect().contains(event->position().toPoint()))
        GlassFloatingPanel::mousePressEvent(event);
    else
        close();
}

void GlassPopover::hideEvent(QHideEvent *event)
{
    GlassFloatingPanel::hideEvent(event);
    Q_EMIT closed();
}

}
