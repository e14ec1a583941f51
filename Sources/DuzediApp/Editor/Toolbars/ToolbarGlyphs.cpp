#include "Editor/Toolbars/ToolbarGlyphs.h"

#include "Editor/Model/ArrowGeometry.h"
#include "Geometry/UpwardSpace.h"
#include "Glass/ColorSafety.h"
#include "Glass/GlassFont.h"
#include "Glass/GlassShape.h"

#include <QFontMetricsF>
#include <QPainter>

namespace duzedi::ToolbarGlyphs {

namespace {

/// The arrow that the style draws, in small.
void paintArrow(QPainter &painter, const QRectF &square, ArrowStyle style, const QColor &color)
{
    const UpwardSpace space{square.y() + square.bottom()};
    const bool brush = style == ArrowStyle::brush;
    const ArrowGeometry arrow =
        arrowGeometry(space.up(square.bottomLeft()), space.up(square.topRight()), style, brush ? 2.4 : 1.8);
    QPolygonF outline;
    for (const Point &point : arrow.outlinePoints)
        outline << space.down(point);
    if (!brush) {
        painter.setPen(QPen(color, 1.8, Qt::SolidLine, Qt::RoundCap));
        painter.drawLine(space.down(arrow.shaftStart), space.down(arrow.shaftEnd));
    }
    painter.setPen(Qt::NoPen);
    painter.setBrush(color);
    painter.drawPolygon(outline, Qt::WindingFill);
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
                glassRoundedRect({square.x() + column * cell, square.y() + row * cell, cell - 1, cell - 1}, 1),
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
        paintArrow(painter, squareIn(rect, 14), style, color);
    };
}

GlassIconButton::Glyph redaction(RedactionMode mode)
{
    return [mode](QPainter &painter, const QRectF &rect, const QColor &color) {
        mode == RedactionMode::mosaic ? paintMosaic(painter, squareIn(rect, 15), color)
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
