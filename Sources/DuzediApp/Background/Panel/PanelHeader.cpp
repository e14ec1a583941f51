#include "Background/Panel/PanelHeader.h"

#include "Glass/ColorSafety.h"
#include "Glass/GlassAppearance.h"
#include "Glass/GlassIconButton.h"
#include "Glass/GlassLabel.h"
#include "Shell/Texts/LocalizationStore.h"

#include <QHBoxLayout>
#include <QLabel>
#include <QMouseEvent>
#include <QPainter>

#include <algorithm>

namespace duzedi {

PanelHeader::PanelHeader()
{
    setFixedHeight(height);
    setCursor(Qt::OpenHandCursor);
    auto *close = new GlassIconButton(QStringLiteral("xmark"), L10nKey::backgroundPanelClose);
    close->setTileSize(28);
    close->setSymbolSize(13);
    close->setFocusPolicy(Qt::NoFocus);
    close->setCursor(Qt::ArrowCursor);
    connect(close, &QAbstractButton::clicked, this, [this] { onClose(); });
    auto *row = new QHBoxLayout(this);
    row->setContentsMargins(14, 0, 10, 0);
    row->addWidget(glassLabel(text(L10nKey::backgroundPanelTitle), 13, QFont::DemiBold));
    row->addStretch();
    row->addWidget(close);
}

void PanelHeader::setScrolled(int distance)
{
    m_scrolled = distance;
    update();
}

void PanelHeader::paintEvent(QPaintEvent *)
{
    constexpr double fadeLength = 12;
    const double opacity = std::clamp(m_scrolled / fadeLength, 0.0, 1.0);
    QPainter(this).fillRect(0, QWidget::height() - 1, width(), 1, withOpacity(glassTheme(*this).separator, opacity));
}

void PanelHeader::mousePressEvent(QMouseEvent *event)
{
    m_pointer = event->globalPosition().toPoint();
}

void PanelHeader::mouseMoveEvent(QMouseEvent *event)
{
    if (!event->buttons().testFlag(Qt::LeftButton))
        return;
    const QPoint pointer = event->globalPosition().toPoint();
    onDragBy(pointer - std::exchange(m_pointer, pointer));
}

void PanelHeader::mouseReleaseEvent(QMouseEvent *event)
{
    if (event->button() == Qt::LeftButton)
        onDropped();
}

}
