#include "Library/PreviewText.h"

#include <QFontMetricsF>
#include <QPainter>
#include <QTextLayout>

namespace duzedi {

namespace {

void prepare(QTextLayout &layout, QString text)
{
    layout.setText(text.replace(u'\n', QChar::LineSeparator));
    QTextOption option;
    option.setWrapMode(QTextOption::WrapAtWordBoundaryOrAnywhere);
    layout.setTextOption(option);
}

}

void paintPreviewText(QPainter &painter, const QRectF &rect, const QString &text, const QFont &font,
                      const QColor &color, int lineLimit, double lineSpacing)
{
    const QFontMetricsF metrics(font, painter.device());
    const double lineHeight = metrics.height() + lineSpacing;
    const int lines = qMin(lineLimit, qMax(1, static_cast<int>((rect.height() + lineSpacing) / lineHeight)));

    QTextLayout layout({}, font, painter.device());
    prepare(layout, text);
    const QString content = layout.text();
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

double previewTextHeight(const QString &text, const QFont &font, double width, int lineLimit, double lineSpacing)
{
    QTextLayout layout({}, font);
    prepare(layout, text);
    layout.beginLayout();
    int lines = 0;
    for (; lines < lineLimit; ++lines) {
        QTextLine line = layout.createLine();
        if (!line.isValid())
            break;
        line.setLineWidth(width);
    }
    layout.endLayout();
    return lines * (QFontMetricsF(font).height() + lineSpacing) - (lines > 0 ? lineSpacing : 0);
}

}
