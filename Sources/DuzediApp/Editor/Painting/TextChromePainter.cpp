#include "Editor/Painting/TextChromePainter.h"

#include "Editor/Painting/TurnedPainter.h"
#include "Glass/ColorSafety.h"
#include "Glass/RuzidizoPalette.h"

#include <QPainter>
#include <QPainterPath>

#include <numbers>

namespace duzedi {

namespace {

QColor blue(double opacity)
{
    return withOpacity(RuzidizoPalette::selectionBlue, opacity);
}

QPen glyphPen(double width)
{
    return {blue(0.96), width, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin};
}

// The glyphs are small: they fill their handles as far as one can still tell them apart.

void paintDeleteGlyph(QPainter &painter, QPointF center)
{
    constexpr double reach = 2.2;
    painter.setPen(glyphPen(1.6));
    painter.drawLine(center - QPointF(reach, reach), center + QPointF(reach, reach));
    painter.drawLine(center - QPointF(reach, -reach), center + QPointF(reach, -reach));
}

void paintResizeGlyph(QPainter &painter, QPointF center)
{
    constexpr double reach = 3.6;
    constexpr double head = 1.7;
    QPainterPath arrow(center - QPointF(reach, 0));
    arrow.lineTo(center + QPointF(reach, 0));
    for (const double side : {-1.0, 1.0}) {
        const QPointF tip = center + QPointF(side * reach, 0);
        arrow.moveTo(tip + QPointF(-side * head, head));
        arrow.lineTo(tip);
        arrow.lineTo(tip + QPointF(-side * head, -head));
    }
    painter.setBrush(Qt::NoBrush);
    painter.setPen(glyphPen(1.2));
    painter.drawPath(arrow);
}

/// Three quarters of a circle, open on the right, with an arrowhead at its upper end.
void paintRotateGlyph(QPainter &painter, QPointF center)
{
    constexpr double radius = 2.8;
    const QPointF outward(std::numbers::sqrt2 / 2, std::numbers::sqrt2 / 2);
    const QPointF onward(outward.x(), -outward.y());
    const QRectF circle(center - QPointF(radius, radius), QSizeF(2 * radius, 2 * radius));
    painter.setPen(glyphPen(1.2));
    painter.drawArc(circle, -45 * 16, -270 * 16); // Qt counts angles for y growing downwards

    const QPointF end = center + outward * radius;
    QPainterPath head(end + onward * 3);
    head.lineTo(end + outward * 2.3);
    head.lineTo(end - outward * 2.3);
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

    const QRectF border = turned(chrome.borderRect.snappedToPixels(pixelScale));
    painter.setBrush(blue(0.05));
    for (const QPen &pen : {QPen(withOpacity(Qt::white, 0.55), 3.5), QPen(blue(0.9), 1.5)}) { // seen on any picture
        painter.setPen(pen);
        painter.drawRoundedRect(border, 6, 6);
        painter.setBrush(Qt::NoBrush);
    }
    for (const Rect &handle : {chrome.deleteRect, chrome.resizeHandleRect, chrome.rotateHandleRect})
        paintHandle(painter, turned(handle.snappedToPixels(pixelScale)));
    paintDeleteGlyph(painter, turned(chrome.deleteRect.snappedToPixels(pixelScale)).center());
    paintResizeGlyph(painter, turned(chrome.resizeHandleRect.snappedToPixels(pixelScale)).center());
    paintRotateGlyph(painter, turned(chrome.rotateHandleRect.snappedToPixels(pixelScale)).center());
    painter.restore();
}

}
