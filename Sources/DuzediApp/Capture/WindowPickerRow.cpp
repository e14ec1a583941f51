#include "Capture/WindowPickerRow.h"

#include "Glass/ColorSafety.h"
#include "Glass/GlassAppearance.h"
#include "Glass/GlassControlPainter.h"
#include "Glass/GlassFont.h"
#include "Glass/GlassShape.h"
#include "Glass/RuzidizoPalette.h"
#include "Glass/SymbolImageResolver.h"

#include <QPainter>

#include <cmath>

namespace duzedi {

namespace {

struct Metrics {
    static constexpr double cornerRadius = 10;
    static constexpr double padding = 10;
    static constexpr double lineSpacing = 4;
    static constexpr double titleSize = 14;
    static constexpr double ownerSize = 12;
    static constexpr double checkMark = 18;
};

struct Line {
    QFont font;
    double height = 0;
};

Line line(double size, QFont::Weight weight)
{
    const QFont font = glassFont(size, weight);
    return {font, QFontMetricsF(font).height()};
}

}

WindowPickerRow::WindowPickerRow(CapturedWindowInfo window, QWidget *parent)
    : QAbstractButton(parent)
    , m_info(std::move(window))
{
    setCheckable(true);
    setAccessibleName(m_info.title + QStringLiteral(", ") + m_info.ownerName);
    setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Fixed); // a long title is cut, not the list
    setAttribute(Qt::WA_Hover);
}

QSize WindowPickerRow::sizeHint() const
{
    const double height = 2 * Metrics::padding + line(Metrics::titleSize, QFont::Medium).height + Metrics::lineSpacing
        + line(Metrics::ownerSize, QFont::Normal).height;
    return {200, static_cast<int>(std::ceil(height))};
}

void WindowPickerRow::paintEvent(QPaintEvent *)
{
    const RuzidizoGlassTheme &theme = glassTheme(*this);
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    const QPainterPath shape = glassRoundedRect(rect(), Metrics::cornerRadius);
    const QColor resting = underMouse() ? theme.controlHighlight : theme.elevatedSurfaceFill;
    painter.fillPath(shape,
                     isChecked() ? withOpacity(RuzidizoPalette::selectionBlue, theme.isDark() ? 0.32 : 0.12) : resting);
    if (hasFocus() && window()->testAttribute(Qt::WA_KeyboardFocusChange))
        GlassControlPainter(painter, theme).focusRing(QRectF(rect()).adjusted(1, 1, -1, -1), Metrics::cornerRadius - 1);

    QRectF content = QRectF(rect()).adjusted(Metrics::padding, Metrics::padding, -Metrics::padding, -Metrics::padding);
    if (isChecked()) {
        const QRectF mark(content.right() - Metrics::checkMark, content.top(), Metrics::checkMark, content.height());
        const QColor blue = theme.isDark() ? theme.primaryText : RuzidizoPalette::selectionBlue;
        SymbolImageResolver::paint(painter, mark, QStringLiteral("checkmark.circle.fill"), Metrics::checkMark, blue);
    }
    // Always as wide as beside the mark: the text must not move when the row is chosen.
    content.setRight(content.right() - Metrics::checkMark - Metrics::padding);

    const auto draw = [&](const QString &text, const Line &line, const QColor &color) {
        painter.setFont(line.font);
        painter.setPen(color);
        const QString shown = QFontMetricsF(line.font).elidedText(text, Qt::ElideRight, content.width());
        painter.drawText(QRectF(content.topLeft(), QSizeF(content.width(), line.height)),
                         Qt::AlignVCenter | Qt::TextSingleLine, shown);
        content.setTop(content.top() + line.height + Metrics::lineSpacing);
    };
    draw(m_info.title, line(Metrics::titleSize, QFont::Medium), theme.primaryText);
    draw(m_info.ownerName, line(Metrics::ownerSize, QFont::Normal), theme.secondaryText);
}

}
