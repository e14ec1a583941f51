#include "Glass/GlassSegmentButton.h"

#include "Glass/ColorSafety.h"
#include "Glass/GlassAppearance.h"
#include "Glass/GlassContainerStyles.h"
#include "Glass/GlassFont.h"
#include "Glass/GlassShape.h"
#include "Glass/RuzidizoPalette.h"
#include "Glass/SymbolImageResolver.h"

#include <QPainter>

#include <algorithm>

namespace duzedi {

GlassSegmentButton::GlassSegmentButton(const QString &title, const QString &symbolName, QWidget *parent)
    : QAbstractButton(parent)
    , m_symbol(symbolName)
{
    setText(title);
    setCheckable(true);
    setFont(glassFont(12, QFont::DemiBold));
    setFocusPolicy(Qt::TabFocus);
    setSizePolicy(QSizePolicy::Minimum, QSizePolicy::Fixed);
}

void GlassSegmentButton::setMetrics(const Metrics &metrics)
{
    m_metrics = metrics;
    updateGeometry();
    update();
}

QSize GlassSegmentButton::labelSize() const
{
    const bool hasSymbol = !m_symbol.isEmpty();
    const int symbol = hasSymbol ? static_cast<int>(m_metrics.symbolSize) : 0;
    const int title = text().isEmpty() ? 0 : fontMetrics().horizontalAdvance(text()) + 1;
    const int gap = symbol > 0 && title > 0 ? m_metrics.spacing : 0;
    return {symbol + gap + title, std::max(symbol, fontMetrics().height())};
}

QSize GlassSegmentButton::sizeHint() const
{
    return labelSize() + QSize(2 * m_metrics.horizontalPadding, 2 * m_metrics.verticalPadding);
}

void GlassSegmentButton::paintEvent(QPaintEvent *)
{
    const RuzidizoGlassTheme &theme = glassTheme(*this);
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setOpacity(isDown() ? 0.94 : 1);
    GlassBox box = glassSegment(theme, m_metrics.cornerRadius, isChecked(), isDown());
    if (!isChecked() && !isDown() && underMouse() && isEnabled())
        box.fill = withOpacity(theme.controlHighlight, 0.5);
    box.paint(painter, rect());
    if (hasFocus() && window()->testAttribute(Qt::WA_KeyboardFocusChange)) {
        painter.setPen(QPen(withOpacity(RuzidizoPalette::selectionBlue, 0.7), 2));
        painter.drawPath(glassRoundedRect(QRectF(rect()).adjusted(1, 1, -1, -1), m_metrics.cornerRadius - 1));
    }

    const QColor color = isEnabled() ? theme.primaryText : theme.tertiaryText;
    const QSize label = labelSize();
    QRectF place(QPointF((width() - label.width()) / 2.0, 0), QSizeF(label.width(), height()));
    if (!m_symbol.isEmpty()) {
        SymbolImageResolver::paint(painter, QRectF(place.topLeft(), QSizeF(m_metrics.symbolSize, height())), m_symbol,
                                   m_metrics.symbolSize, color);
        place.setLeft(place.left() + m_metrics.symbolSize + m_metrics.spacing);
    }
    painter.setPen(color);
    painter.drawText(place, Qt::AlignVCenter | Qt::AlignLeft | Qt::TextSingleLine, text());
}

}
