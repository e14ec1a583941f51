#include "Pins/PinnedTextResizeHandleView.h"

#include "Glass/GlassAppearance.h"
#include "Pins/PinnedScreenshotWindow.h"
#include "Pins/PinnedTextFrame.h"

#include <QMouseEvent>
#include <QPainter>

namespace duzedi {

PinnedTextResizeHandleView::PinnedTextResizeHandleView(QWidget *parent)
    : QWidget(parent)
{
    setFixedSize(24, 24);
    setCursor(Qt::SizeFDiagCursor);
}

void PinnedTextResizeHandleView::paintEvent(QPaintEvent *)
{
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(QPen(glassTheme(*this).tertiaryText, 1.25, Qt::SolidLine, Qt::RoundCap));
    const QPointF corner(width() - 5, height() - 5);
    for (const double length : {4.0, 8.0})
        painter.drawLine(corner - QPointF(0, length), corner - QPointF(length, 0));
}

void PinnedTextResizeHandleView::mousePressEvent(QMouseEvent *event)
{
    if (event->button() != Qt::LeftButton)
        return;
    const QRect panel = static_cast<PinnedScreenshotWindow *>(window())->panelFrame();
    m_toCorner = panel.bottomRight() - event->globalPosition().toPoint();
}

void PinnedTextResizeHandleView::mouseMoveEvent(QMouseEvent *event)
{
    if (!m_toCorner)
        return;
    auto &pin = *static_cast<PinnedScreenshotWindow *>(window());
    QRect panel = pin.panelFrame();
    panel.setBottomRight(event->globalPosition().toPoint() + *m_toCorner);
    panel.setSize(panel.size().expandedTo(QSizeF(smallestPinnedText.width, smallestPinnedText.height).toSize()));
    pin.setPanelFrame(panel);
}

void PinnedTextResizeHandleView::mouseReleaseEvent(QMouseEvent *)
{
    m_toCorner.reset();
}

}
