#include "Menu/VisualMemoryQuickThumbnail.h"

#include "Glass/ColorSafety.h"
#include "Glass/GlassAppearance.h"
#include "Glass/GlassFont.h"
#include "Glass/GlassShape.h"
#include "Glass/RuzidizoGlassThemeResolver.h"
#include "Glass/RuzidizoPalette.h"
#include "Library/PreviewText.h"
#include "Library/VisualMemoryThumbnail.h"
#include "Menu/MainMenuButton.h"

#include <QFontMetricsF>
#include <QPainter>

namespace duzedi {

namespace {

QColor badgeColor(ExportKind kind, const QColor &accent)
{
    if (kind == ExportKind::gif)
        return QColor::fromRgbF(0.24F, 0.56F, 0.95F);
    if (isVideo(kind))
        return QColor::fromRgbF(0.16F, 0.62F, 0.48F);
    return accent;
}

void paintBadge(QPainter &painter, QPointF topLeft, const QString &title, const QColor &color, const QColor &ground)
{
    const QFont font = glassFont(6.5, QFont::Bold);
    const QRectF capsule(topLeft, QSizeF(QFontMetricsF(font, painter.device()).horizontalAdvance(title) + 8, 11));
    const QPainterPath shape = glassRoundedRect(capsule, capsule.height() / 2);
    painter.fillPath(shape, ground); // pictures would show through the colour
    painter.fillPath(shape, withOpacity(color, 0.12));
    painter.strokePath(shape, QPen(withOpacity(color, 0.2), 0.6));
    painter.setFont(font);
    painter.setPen(withOpacity(color, 0.95));
    painter.drawText(capsule, Qt::AlignCenter, title);
}

}

QString VisualMemoryQuickThumbnail::previewText() const
{
    const QString text = (item.contextText.isEmpty() ? item.ocrText : item.contextText).trimmed();
    if (text.isEmpty())
        return item.summary;
    QStringList lines;
    for (const QString &line : text.split(u'\n'))
        if (const QString trimmed = line.trimmed(); !trimmed.isEmpty())
            lines += trimmed;
    return lines.join(u' ');
}

void VisualMemoryQuickThumbnail::paint(QPainter &painter, const QRectF &rect, const QImage &image,
                                       const QWidget &widget) const
{
    const QPalette palette = widget.palette();
    const bool isText = item.kind == ExportKind::clipboardText;
    if (isText) {
        painter.fillRect(rect, withOpacity(palette.color(QPalette::Base), 0.72));
        constexpr int shownCharacters = 240;
        paintPreviewText(painter, rect.adjusted(5, 15, -5, 0), previewText().left(shownCharacters),
                         glassFont(7.5, QFont::Medium), withOpacity(palette.color(QPalette::Text), 0.78), 3, 0.5);
    } else {
        VisualMemoryThumbnail{RuzidizoGlassThemeResolver::theme(ColorScheme::light), item, false}.paint(painter, rect,
                                                                                                        image);
    }
    if (const QString title = kindBadgeTitle(item.kind); !title.isEmpty())
        paintBadge(painter, rect.topLeft() + QPointF(4, 4), title,
                   badgeColor(item.kind, isText ? menuAccentColor(widget) : RuzidizoPalette::selectionBlue),
                   isText ? palette.color(QPalette::Base) : QColor(Qt::white));
}

}
