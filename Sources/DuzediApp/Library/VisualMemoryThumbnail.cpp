#include "Library/VisualMemoryThumbnail.h"

#include "Glass/ColorSafety.h"
#include "Glass/GlassFont.h"
#include "Glass/GlassShape.h"
#include "Glass/RuzidizoPalette.h"
#include "Glass/SoftShadow.h"
#include "Glass/SymbolImageResolver.h"
#include "Library/PreviewText.h"

#include <QFontMetricsF>
#include <QLinearGradient>
#include <QPainter>

namespace duzedi {

namespace {

void paintImage(QPainter &painter, const QRectF &rect, const QImage &image)
{
    const QSizeF size = QSizeF(image.size()).scaled(rect.size(), Qt::KeepAspectRatio);
    QRectF target(QPointF(), size);
    target.moveCenter(rect.center());
    painter.drawImage(target, image);
}

void paintText(QPainter &painter, const QRectF &rect, const VisualMemoryThumbnail &thumbnail)
{
    constexpr int characterLimit = 420;
    const bool dark = thumbnail.theme.isDark();
    const QString &text = thumbnail.item.ocrText.isEmpty() ? thumbnail.item.summary : thumbnail.item.ocrText;
    painter.fillRect(rect, clearWhite(dark ? 0.12 : 0.7));
    paintPreviewText(painter, rect.adjusted(16, 34, -16, -14), text.left(characterLimit), glassFont(12.5),
                     dark ? clearWhite(0.72) : QColor::fromRgbF(0.41F, 0.425F, 0.475F), 9, 2);
}

void paintSymbol(QPainter &painter, const QRectF &rect, const VisualMemoryThumbnail &thumbnail)
{
    const ExportKind kind = thumbnail.item.kind;
    QBrush well(thumbnail.theme.imageWellFill);
    if (isVideo(kind)) {
        QLinearGradient gradient(rect.topLeft(), rect.bottomRight());
        gradient.setColorAt(0, withOpacity(RuzidizoPalette::selectionBlue, 0.2));
        gradient.setColorAt(1, thumbnail.theme.imageWellFill);
        well = gradient;
    }
    painter.fillRect(rect, well);
    const QString symbol = isVideo(kind) ? QStringLiteral("play.rectangle.fill")
        : kind == ExportKind::gif        ? QStringLiteral("record.circle")
                                         : QStringLiteral("photo");
    const double size = qMin(32.0, rect.height() * 0.6);
    SymbolImageResolver::paint(painter, rect, symbol, size, thumbnail.theme.secondaryText);
}

void paintPlayMark(QPainter &painter, const QRectF &rect)
{
    const double diameter = qMin(30.0, rect.height() / 2); // a small picture is still to be seen
    QRectF circle(0, 0, diameter, diameter);
    circle.moveCenter(rect.center());
    SoftShadow{QColor(0, 0, 0, 51), 5, 2}.paintAround(painter, circle, diameter / 2);
    painter.setPen(Qt::NoPen);
    painter.setBrush(QColor(0, 0, 0, 122));
    painter.drawEllipse(circle);
    SymbolImageResolver::paint(painter, circle.translated(1, 0), QStringLiteral("play.fill"),
                               SymbolImageResolver::sizeForFont(11) * diameter / 30, Qt::white);
}

/// In the dark theme, light pictures would swallow a light badge.
void paintKindBadge(QPainter &painter, const QRectF &rect, const RuzidizoGlassTheme &theme, const QString &title,
                    bool isOnPicture)
{
    const QFont font = glassFont(9, QFont::Bold);
    const QFontMetricsF metrics(font, painter.device());
    const QRectF capsule(rect.left() + 10, rect.top() + 10, metrics.horizontalAdvance(title) + 14,
                         metrics.height() + 8);
    const QPainterPath shape = glassRoundedRect(capsule, capsule.height() / 2);
    painter.fillPath(shape, !theme.isDark() ? clearWhite(0.86) : isOnPicture ? clearBlack(0.6) : clearWhite(0.14));
    painter.strokePath(shape, QPen(withOpacity(theme.hairline, 0.65), 1));
    painter.setFont(font);
    painter.setPen(theme.isDark() ? clearWhite(0.78) : QColor::fromRgbF(0.36F, 0.38F, 0.44F));
    painter.drawText(capsule, Qt::AlignCenter, title);
}

}

QString kindBadgeTitle(ExportKind kind)
{
    switch (kind) {
    case ExportKind::zivudev:
        return QStringLiteral("APP");
    case ExportKind::gif:
        return QStringLiteral("GIF");
    case ExportKind::clipboardText:
        return QStringLiteral("TEXT");
    case ExportKind::videoMP4:
    case ExportKind::videoMOV:
        return QStringLiteral("VIDEO");
    case ExportKind::screenshot:
    case ExportKind::longshot:
    case ExportKind::clipboardImage:
        break;
    }
    return {};
}

void VisualMemoryThumbnail::paint(QPainter &painter, const QRectF &rect, const QImage &image) const
{
    painter.save();
    painter.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    if (!image.isNull())
        paintImage(painter, rect, image);
    else if (item.kind == ExportKind::clipboardText)
        paintText(painter, rect, *this);
    else
        paintSymbol(painter, rect, *this);
    if (isVideo(item.kind) && !image.isNull())
        paintPlayMark(painter, rect);
    if (const QString title = kindBadgeTitle(item.kind); showsKindBadge && !title.isEmpty())
        paintKindBadge(painter, rect, theme, title, !image.isNull());
    painter.restore();
}

}
