#include "Glass/GlassCapsuleBadge.h"

#include "Glass/GlassAppearance.h"
#include "Glass/GlassContainerStyles.h"
#include "Glass/GlassFont.h"
#include "Glass/SymbolImageResolver.h"

#include <QPainter>

#include <algorithm>

namespace duzedi {

namespace {

constexpr int spacing = 9;
constexpr int horizontalPadding = 16;
constexpr int verticalPadding = 10;
constexpr int symbolSize = 16;

}

GlassCapsuleBadge::GlassCapsuleBadge(const QString &title, const QString &symbolName, const QColor &tint,
                                     QWidget *parent)
    : QWidget(parent)
    , m_title(title)
    , m_symbol(symbolName)
    , m_tint(tint)
{
    setFont(glassFont(13, QFont::DemiBold));
    setSizePolicy(QSizePolicy::Preferred, QSizePolicy::Fixed);
}

QSize GlassCapsuleBadge::sizeHint() const
{
    const int symbol = m_symbol.isEmpty() ? 0 : symbolSize + spacing;
    return {2 * horizontalPadding + symbol + fontMetrics().horizontalAdvance(m_title) + 1,
            2 * verticalPadding + std::max(symbolSize, fontMetrics().height())};
}

void GlassCapsuleBadge::paintEvent(QPaintEvent *)
{
    const RuzidizoGlassTheme &theme = glassTheme(*this);
    QPainter painter(this);
    GlassBox{height() / 2.0, theme.elevatedSurfaceFill, theme.hairline, {}}.paintSurface(painter, rect());

    const QColor color = m_tint.isValid() ? m_tint : theme.secondaryText;
    QRect place = rect().adjusted(horizontalPadding, 0, -horizontalPadding, 0);
    if (!m_symbol.isEmpty()) {
        SymbolImageResolver::paint(painter, QRect(place.topLeft(), QSize(symbolSize, height())), m_symbol, symbolSize,
                                   color);
        place.setLeft(place.left() + symbolSize + spacing);
    }
    painter.setPen(color);
    painter.drawText(place, Qt::AlignVCenter | Qt::AlignLeft | Qt::TextSingleLine,
                     fontMetrics().elidedText(m_title, Qt::ElideRight, place.width() + 1));
}

}
