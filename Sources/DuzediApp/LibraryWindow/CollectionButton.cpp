#include "LibraryWindow/CollectionButton.h"

#include "Glass/GlassFont.h"
#include "Glass/SymbolImageResolver.h"

#include <QPainter>

namespace duzedi {

namespace {

constexpr double cornerRadius = 18;
constexpr int symbolWidth = 18;
constexpr int spacing = 10;

}

CollectionButton::CollectionButton(const QString &symbol, QWidget *parent)
    : LibrarySegmentButton(cornerRadius, parent)
{
    setSymbol(symbol);
    setFont(glassFont(13.5, QFont::DemiBold));
    setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
}

void CollectionButton::setCount(qsizetype count)
{
    m_count = count;
    update();
}

QSize CollectionButton::sizeHint() const
{
    return {120, rowHeight};
}

void CollectionButton::paintLabel(QPainter &painter, const RuzidizoGlassTheme &theme)
{
    QRectF place = QRectF(rect()).adjusted(horizontalPadding, 0, -horizontalPadding, 0);
    SymbolImageResolver::paint(painter, {place.left(), 0, symbolWidth, place.height()}, symbol(),
                               SymbolImageResolver::sizeForFont(13), theme.primaryText);
    place.setLeft(place.left() + symbolWidth + spacing);

    const QFont countFont = glassFont(11, QFont::DemiBold);
    const QString count = QString::number(m_count);
    painter.setFont(countFont);
    painter.setPen(theme.secondaryText);
    painter.drawText(place, Qt::AlignVCenter | Qt::AlignRight | Qt::TextSingleLine, count);
    place.setRight(place.right() - QFontMetricsF(countFont, this).horizontalAdvance(count) - spacing);

    painter.setFont(font());
    painter.setPen(theme.primaryText);
    painter.drawText(place, Qt::AlignVCenter | Qt::AlignLeft | Qt::TextSingleLine,
                     QFontMetricsF(font(), this).elidedText(text(), Qt::ElideRight, place.width()));
}

}
