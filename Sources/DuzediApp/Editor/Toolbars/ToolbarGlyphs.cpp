#include "Editor/Toolbars/ToolbarGlyphs.h"

#include "Glass/ColorSafety.h"
#include "Glass/GlassFont.h"
#include "Glass/GlassShape.h"

#include <QFontMetricsF>
#include <QPainter>

namespace duzedi::ToolbarGlyphs {

namespace {

void paintBrushArrow(QPainter &painter, const QColor &color)
{
    static const QPolygonF outline{{1.6, 16.2}, {2.6, 15.2}, {8.4, 11.6}, {12.2, 10.5},
                                   {14.4, 5.0}, {8.3, 6.9},  {7.3, 9.6},  {3.6, 14.6}};
    painter.setPen(Qt::NoPen);
    painter.setBrush(color);
    painter.drawPolygon(outline, Qt::WindingFill);
}

void paintGeometricArrow(QPainter &painter, const QColor &color)
{
    static const QPolygonF head{{14.8, 5.1}, {8.6, 6.1}, {10.6, 8.8}, {12.9, 11.2}};
    painter.setPen(QPen(color, 1.8, Qt::SolidLine, Qt::RoundCap));
    painter.drawLine(QPointF(3, 15), QPointF(9.5, 9.5));
    painter.setPen(Qt::NoPen);
    painter.setBrush(color);
    painter.drawPolygon(head);
}

void paintBlur(QPainter &painter, const QRectF &square, const QColor &color)
{
    for (int layer = 0; layer < 4; ++layer)
        painter.fillPath(glassRoundedRect(square.adjusted(layer, layer, -layer, -layer), 4),
                         withOpacity(color, 0.18 + 0.15 * layer));
}

void paintMosaic(QPainter &painter, const QRectF &square, const QColor &color)
{
    const double cell = square.width() / 3;
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column)
            painter.fillPath(
                glassRoundedRect({square.x() + column * cell, square.y() + row * cell, cell - 1, cell - 1}, 1.5),
                withOpacity(color, 0.35 + 0.18 * ((row + column) % 3)));
}

QRectF squareIn(const QRectF &rect, double side)
{
    return {rect.center() - QPointF(side, side) / 2, QSizeF(side, side)};
}

}

GlassIconButton::Glyph arrow(ArrowStyle style)
{
    return [style](QPainter &painter, const QRectF &rect, const QColor &color) {
        painter.translate(squareIn(rect, 18).topLeft());
        style == ArrowStyle::brush ? paintBrushArrow(painter, color) : paintGeometricArrow(painter, color);
    };
}

GlassIconButton::Glyph redaction(RedactionMode mode)
{
    return [mode](QPainter &painter, const QRectF &rect, const QColor &color) {
        mode == RedactionMode::mosaic ? paintMosaic(painter, squareIn(rect, 13), color)
                                      : paintBlur(painter, squareIn(rect, 15), color);
    };
}

GlassIconButton::Glyph textTool()
{
    return [](QPainter &painter, const QRectF &rect, const QColor &color) {
        painter.setFont(glassFont(16, QFont::Bold));
        painter.setPen(color);
        // Centred by its ink: a letter's box has room for accents and descenders.
        const QRectF ink = QFontMetricsF(painter.font()).tightBoundingRect(QStringLiteral("T"));
        painter.drawText(rect.center() - ink.center(), QStringLiteral("T"));
    };
}

}
