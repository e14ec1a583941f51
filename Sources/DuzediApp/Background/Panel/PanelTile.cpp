#include "Background/Panel/PanelTile.h"

#include "Glass/GlassAppearance.h"
#include "Glass/GlassFont.h"
#include "Glass/GlassShape.h"
#include "Glass/RuzidizoPalette.h"

#include <QPainter>

namespace duzedi {

namespace {

constexpr double ring = 2; // around the choice
constexpr int titleHeight = 17;

}

PanelTile::PanelTile(QSize size, double cornerRadius, Picture picture)
    : m_cornerRadius(cornerRadius)
    , m_picture(std::move(picture))
{
    setCheckable(true);
    setFixedSize(size);
    setFocusPolicy(Qt::NoFocus);
    setFont(glassFont(10.5, QFont::DemiBold));
}

void PanelTile::setTitle(const QString &title)
{
    setText(title);
    setFixedHeight(height() + titleHeight - m_titleHeight);
    m_titleHeight = titleHeight;
}

void PanelTile::setPicture(Picture picture)
{
    m_picture = std::move(picture);
    update();
}

void PanelTile::paintEvent(QPaintEvent *)
{
    const RuzidizoGlassTheme &theme = glassTheme(*this);
    QPainter painter(this);
    painter.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    const QRectF whole = QRectF(rect()).adjusted(0, 0, 0, -m_titleHeight);
    const QRectF picture = whole.adjusted(ring + 1, ring + 1, -ring - 1, -ring - 1);

    painter.save();
    painter.setClipPath(glassRoundedRect(picture, m_cornerRadius));
    painter.setOpacity(isDown() ? 0.8 : 1);
    m_picture(painter, picture);
    painter.restore();
    painter.setPen(QPen(underMouse() && isEnabled() ? theme.secondaryText : theme.hairline, 1));
    painter.drawPath(glassRoundedRect(picture.adjusted(0.5, 0.5, -0.5, -0.5), m_cornerRadius - 0.5));
    if (isChecked()) {
        painter.setPen(QPen(RuzidizoPalette::selectionBlue, ring));
        painter.drawPath(glassRoundedRect(whole.adjusted(1, 1, -1, -1), m_cornerRadius + ring));
    }
    painter.setPen(isChecked() ? theme.primaryText : theme.secondaryText);
    painter.drawText(QRectF(0, whole.bottom(), width(), m_titleHeight), Qt::AlignCenter, text());
}

void PanelTile::enterEvent(QEnterEvent *event)
{
    QAbstractButton::enterEvent(event);
    update();
}

void PanelTile::leaveEvent(QEvent *event)
{
    QAbstractButton::leaveEvent(event);
    update();
}

}
