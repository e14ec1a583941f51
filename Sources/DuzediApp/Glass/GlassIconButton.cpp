#include "Glass/GlassIconButton.h"

#include "Glass/ColorSafety.h"
#include "Glass/ControlTitle.h"
#include "Glass/GlassAppearance.h"
#include "Glass/GlassShape.h"
#include "Glass/RuzidizoPalette.h"
#include "Glass/SymbolImageResolver.h"

#include <QPainter>

namespace duzedi {

GlassIconButton::GlassIconButton(const QString &symbolName, L10nKey title, QWidget *parent)
    : GlassIconButton(Glyph(), title, parent)
{
    m_symbol = symbolName;
}

GlassIconButton::GlassIconButton(Glyph glyph, L10nKey title, QWidget *parent)
    : QAbstractButton(parent)
    , m_glyph(std::move(glyph))
{
    setControlTitle(this, title);
    setFocusPolicy(Qt::TabFocus); // a click leaves the keyboard where it is
    setSizePolicy(QSizePolicy::Fixed, QSizePolicy::Fixed);
}

void GlassIconButton::setSymbol(const QString &name)
{
    m_symbol = name;
    update();
}

void GlassIconButton::setSymbolSize(double points)
{
    m_symbolSize = points;
    update();
}

void GlassIconButton::setSymbolColor(const QColor &color)
{
    m_symbolColor = color;
    update();
}

void GlassIconButton::setLook(Look look)
{
    m_look = look;
    update();
}

void GlassIconButton::setTileSize(int points)
{
    m_tileSize = points;
    updateGeometry();
}

QSize GlassIconButton::sizeHint() const
{
    return {m_tileSize, m_tileSize};
}

GlassTile GlassIconButton::tile(const RuzidizoGlassTheme &theme) const
{
    const GlassButtonState state{isChecked(), isDown(), underMouse() && isEnabled(), isEnabled()};
    return m_look == Look::floating ? glassIconTile(theme, state) : glassToolbarTile(theme, state, m_outlined);
}

void GlassIconButton::paintEvent(QPaintEvent *)
{
    const RuzidizoGlassTheme &theme = glassTheme(*this);
    const GlassTile shownTile = tile(theme);
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setOpacity(shownTile.opacity);
    shownTile.paint(painter, rect(), theme);
    if (hasFocus() && window()->testAttribute(Qt::WA_KeyboardFocusChange)) {
        painter.setPen(QPen(withOpacity(RuzidizoPalette::selectionBlue, 0.7), 2));
        painter.drawPath(glassRoundedRect(QRectF(rect()).adjusted(1, 1, -1, -1), GlassTile::cornerRadius - 1));
    }

    const QColor normal = m_symbolColor.isValid() ? m_symbolColor : theme.primaryText;
    const QColor color = isEnabled() ? normal : theme.tertiaryText;
    if (m_glyph)
        m_glyph(painter, rect(), color);
    else
        SymbolImageResolver::paint(painter, rect(), m_symbol, m_symbolSize, color);
}

void GlassIconButton::showEvent(QShowEvent *event)
{
    QAbstractButton::showEvent(event);
    if (m_look == Look::toolbar)
        m_outlined = prefersOutlinedToolbars();
}

void GlassIconButton::enterEvent(QEnterEvent *event)
{
    QAbstractButton::enterEvent(event);
    update();
}

void GlassIconButton::leaveEvent(QEvent *event)
{
    QAbstractButton::leaveEvent(event);
    update();
}

}
