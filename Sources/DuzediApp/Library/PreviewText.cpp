#include "Library/PreviewText.h"

#include <QFontMetricsF>
#include <QPainter>
#include <QTextLayout>

namespace duzedi {

void paintPreviewText(QPainter &painter, const QRectF &rect, const QString &text, const QFont &font,
                      const QColor &color, int lineLimit, double lineSpacing)
{
    const QFontMetricsF metrics(font, painter.device());
    const double lineHeight = metrics.height() + lineSpacing;
    const int lines = qMin(lineLimit, qMax(1, static_cast<int>((rect.height() + lineSpacing) / lineHeight)));

    QString content = text;
    content.replace(u'\n', QChar::LineSeparator);
    QTextLayout layout(content, font, painter.device());
    QTextOption option;
    option.setWrapMode(QTextOption::WrapAtWordBoundaryOrAnywhere);
    layout.setTextOption(option);
    painter.setPen(color);
    painter.setFont(font);
    layout.beginLayout();
    for (int number = 1; number <= lines; ++number) {
        QTextLine line = layout.createLine();
        if (!line.isValid())
            break;
        line.setLineWidth(rect.width());
        const QPointF baseline(rect.left(), rect.top() + (number - 1) * lineHeight + metrics.ascent());
        QString shown = content.mid(line.textStart(), line.textLength());
        if (number == lines && line.textStart() + line.textLength() < content.size())
            shown = metrics.elidedText(shown.trimmed() + QChar(0x2026), Qt::ElideRight, rect.width());
        painter.drawText(baseline, shown.remove(QChar::LineSeparator));
    }
    layout.endLayout();
}

}
