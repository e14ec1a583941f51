#include "Editor/Painting/TextChromePainter.h"

#include "Glass/ColorSafety.h"
#include "Glass/RuzidizoPalette.h"

#include <QPainter>
#include <QPainterPath>

#include <algorithm>
#include <cmath>
#include <numbers>

namespace duzedi {

namespace {

QRectF qt(const Rect &rect)
{
    return {rect.x, rect.y, rect.width, rect.height};
}

QColor blue(double opacity)
{
    return withOpacity(RuzidizoPalette::selectionBlue, opacity);
}

QPen glyphPen(double width)
{
    return {blue(0.96), width, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin};
}

void paintDeleteGlyph(QPainter &painter, const QRectF &handle)
{
    const double inset = handle.width() * 0.3;
    const QRectF cross = handle.adjusted(inset, inset, -inset, -inset);
    painter.setPen(glyphPen(1.7));
    painter.drawLine(cross.topLeft(), cross.bottomRight());
    painter.drawLine(cross.bottomLeft(), cross.topRight());
}

void paintResizeGlyph(QPainter &painter, const QRectF &handle)
{
    const double inset = handle.width() * 0.27;
    const double left = handle.left() + inset;
    const double right = handle.right() - inset;
    const double middle = handle.center().y();
    QPainterPath arrow(QPointF(left, middle));
    arrow.lineTo(right, middle);
    for (const double tip : {left, right}) {
        const double back = tip == left ? 2.3 : -2.3;
        arrow.moveTo(tip + back, middle + 2.3);
        arrow.lineTo(tip, middle);
        arrow.lineTo(tip + back, middle - 2.3);
    }
    painter.setPen(glyphPen(1.4));
    painter.drawPath(arrow);
}

/// Three quarters of a circle, open on the right, with an arrowhead at its upper end.
void paintRotateGlyph(QPainter &painter, const QRectF &handle)
{
    const double inset = handle.width() * 0.2;
    const QRectF area = handle.adjusted(inset, inset, -inset, -inset);
    const double radius = area.width() * 0.34;
    const double diagonal = std::numbers::sqrt2 / 2;
    const QRectF circle(area.center() - QPointF(radius, radius), QSizeF(2 * radius, 2 * radius));
    painter.setPen(glyphPen(std::max(area.width() * 0.18, 1.4)));
    painter.drawArc(circle, 45 * 16, 270 * 16);

    const QPointF outward(diagonal, diagonal);
    const QPointF end = area.center() + outward * radius;
    const QPointF tip = end + QPointF(diagonal, -diagonal) * 0.55 * radius;
    QPainterPath head(tip);
    head.lineTo(end + outward * 0.42 * radius);
    head.lineTo(end - outward * 0.42 * radius);
    head.closeSubpath();
    painter.fillPath(head, blue(0.96));
}

void paintHandle(QPainter &painter, const QRectF &handle)
{
    painter.setBrush(withOpacity(Qt::white, 0.96));
    painter.setPen(QPen(blue(0.92), 1.3));
    painter.drawEllipse(handle);
}

}

void paintTextChrome(QPainter &painter, const TextChromeGeometry &chrome, double pixelScale)
{
    painter.save();
    painter.setRenderHint(QPainter::Antialiasing);
    painter.translate(chrome.rotationCenter.x, chrome.rotationCenter.y);
    painter.rotate(chrome.rotation * 180 / std::numbers::pi);
    painter.translate(-chrome.rotationCenter.x, -chrome.rotationCenter.y);

    painter.setBrush(blue(0.05));
    painter.setPen(QPen(blue(0.68), 1.5));
    painter.drawRoundedRect(qt(chrome.borderRect.snappedToPixels(pixelScale)), 6, 6);
    for (const Rect &handle : {chrome.deleteRect, chrome.resizeHandleRect, chrome.rotateHandleRect})
        paintHandle(painter, qt(handle.snappedToPixels(pixelScale)));
    paintDeleteGlyph(painter, qt(chrome.deleteRect.snappedToPixels(pixelScale)));
    paintResizeGlyph(painter, qt(chrome.resizeHandleRect.snappedToPixels(pixelScale)));
    paintRotateGlyph(painter, qt(chrome.rotateHandleRect.snappedToPixels(pixelScale)));
    painter.restore();
}

}
