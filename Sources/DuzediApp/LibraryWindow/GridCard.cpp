#include "LibraryWindow/GridCard.h"

#include "Glass/ColorSafety.h"
#include "Glass/GlassShape.h"
#include "Glass/SoftShadow.h"
#include "Glass/SymbolImageResolver.h"
#include "Library/VisualMemoryThumbnail.h"

#include <QPainter>

namespace duzedi {

namespace {

void paintPinnedBadge(QPainter &painter, const QRectF &card, const RuzidizoGlassTheme &theme)
{
    constexpr int size = 22;
    constexpr int inset = 10;
    const QRectF circle(card.right() - inset - size, card.top() + inset, size, size);
    SoftShadow{withOpacity(theme.shadow, 0.24), 4, 2}.paintAround(painter, circle, size / 2.0);
    painter.setPen(QPen(withOpacity(theme.separator, 0.9), 1));
    painter.setBrush(theme.isDark() ? clearBlack(0.58) : clearWhite(0.88));
    painter.drawEllipse(circle.adjusted(0.5, 0.5, -0.5, -0.5));
    SymbolImageResolver::paint(painter, circle, QStringLiteral("pin.fill"), SymbolImageResolver::sizeForFont(10),
                               theme.isDark() ? theme.primaryText : theme.selectedStroke);
}

/// Smaller pictures are made in steps that take every pixel into account.
QImage scaledDown(const QImage &picture, QSize pixels)
{
    const QSize fitting = picture.size().scaled(pixels, Qt::KeepAspectRatio);
    return fitting.width() < picture.width() ? picture.scaled(fitting, Qt::IgnoreAspectRatio, Qt::SmoothTransformation)
                                             : picture;
}

}

QPixmap VisualMemoryGridCard::drawn(QSize size, const std::optional<QImage> &picture, double scale) const
{
    QPixmap result(size.grownBy(shadowMargins) * scale);
    result.setDevicePixelRatio(scale);
    result.fill(Qt::transparent);
    QPainter painter(&result);
    painter.setRenderHint(QPainter::Antialiasing);
    const QRectF card(QPointF(shadowMargins.left(), shadowMargins.top()), QSizeF(size));
    SoftShadow{withOpacity(theme.shadow, 0.18), 8, 6}.paintAround(painter, card, cornerRadius);

    const QPainterPath shape = glassRoundedRect(card, cornerRadius);
    painter.fillPath(shape, theme.imageWellFill);
    painter.save();
    painter.setClipPath(shape);
    if (picture || item.kind == ExportKind::clipboardText)
        VisualMemoryThumbnail{theme, item, true}.paint(painter, card,
                                                       scaledDown(picture.value_or(QImage()), size * scale));
    painter.restore();

    const double width = isSelected ? 1.25 : 1;
    const QColor color = isSelected ? withOpacity(theme.selectedStroke, 0.55) : withOpacity(theme.hairline, 0.78);
    const double half = width / 2;
    painter.strokePath(glassRoundedRect(card.adjusted(half, half, -half, -half), cornerRadius - half),
                       QPen(color, width));
    if (item.isPinned)
        paintPinnedBadge(painter, card, theme);
    return result;
}

}
