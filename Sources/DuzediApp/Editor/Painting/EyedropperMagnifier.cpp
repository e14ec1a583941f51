#include "Editor/Painting/EyedropperMagnifier.h"

#include "Geometry/UpwardSpace.h"
#include "Glass/ColorSafety.h"
#include "Glass/GlassFont.h"
#include "Glass/RuzidizoPalette.h"
#include "Shell/Texts/LocalizationStore.h"

#include <QFontMetricsF>
#include <QPainter>
#include <QPainterPath>

#include <algorithm>
#include <cmath>

namespace duzedi {

namespace {

constexpr Size panelSize{156, 212};
constexpr double panelRadius = 14;
constexpr double pointerGap = 20;
constexpr double margin = 12; // to the edges of the view
constexpr double lensInset = 8;
constexpr double lensRadius = 10;
constexpr double sampledSide = 14;
constexpr double textInset = 10;

/// Beside the pointer on the larger coordinates, else on the smaller ones, and inside the view.
double placed(double pointer, double length, double viewLength)
{
    double start = pointer + pointerGap;
    if (start + length > viewLength - margin)
        start = pointer - length - pointerGap;
    return std::min(std::max(start, margin), viewLength - length - margin);
}

/// A part of `whole`, in the space onto which all of it is shown.
QRectF shownAt(const Rect &part, const Rect &whole, const QRectF &onto)
{
    const double scaleX = onto.width() / whole.width;
    const double scaleY = onto.height() / whole.height;
    return {onto.left() + (part.minX() - whole.minX()) * scaleX, onto.top() + (whole.maxY() - part.maxY()) * scaleY,
            part.width * scaleX, part.height * scaleY};
}

/// The pixels around a point, which lies in the middle of the lens. Beyond the picture there are none.
void paintPixels(QPainter &painter, const QRectF &lens, const BackgroundEyedropperSession &session, Point middle)
{
    const Rect around = Rect::centeredAt(middle, {sampledSide, sampledSide});
    const Rect seen = around.intersection(session.sampleFrameInView);
    if (seen.isEmpty())
        return;
    painter.setRenderHint(QPainter::SmoothPixmapTransform, false);
    painter.drawImage(shownAt(seen, around, lens), session.sampledImage,
                      shownAt(seen, session.sampleFrameInView, session.sampledImage.rect()));
}

void paintLens(QPainter &painter, const QRectF &lens, const BackgroundEyedropperSession &session, Point middle)
{
    QPainterPath shape;
    shape.addRoundedRect(lens, lensRadius, lensRadius);
    painter.save();
    painter.setClipPath(shape);
    painter.fillRect(lens, QColor(0xEC, 0xEC, 0xEC));
    paintPixels(painter, lens, session, middle);
    painter.setPen(QPen(withOpacity(RuzidizoPalette::selectionBlue, 0.85), 1.5));
    painter.drawLine(QPointF(lens.left(), lens.center().y()), QPointF(lens.right(), lens.center().y()));
    painter.drawLine(QPointF(lens.center().x(), lens.top()), QPointF(lens.center().x(), lens.bottom()));
    painter.restore();
}

/// The font, smaller when the text would not fit.
QFont fittedFont(double size, const QString &text, double width)
{
    const QFont font = glassFont(size, QFont::Medium);
    const double length = QFontMetricsF(font).horizontalAdvance(text);
    return length <= width ? font : glassFont(size * width / length, QFont::Medium);
}

void paintReadOut(QPainter &painter, const QRectF &panel, Point pointer,
                  const std::optional<MagnifierColorSample> &sample)
{
    struct Line {
        QString text;
        QFont font;
        double opacity;
        double bottom; // below the top of the panel
    };
    const double width = panel.width() - 2 * textInset;
    const QString hint = text(L10nKey::backgroundPanelEyedropperCancelHint);
    const QFont monospaced = glassMonospacedFont(11, QFont::Medium);
    const Line lines[]{
        {QStringLiteral("X %1  Y %2").arg(std::floor(pointer.x)).arg(std::floor(pointer.y)), monospaced, 0.95, 30},
        {QStringLiteral("HEX ") + (sample ? sample->hexString() : QStringLiteral("--")), monospaced, 0.95, 46},
        {hint, fittedFont(9, hint, width), 0.56, 62}};
    for (const Line &line : lines) {
        const QFontMetricsF metrics(line.font);
        painter.setFont(line.font);
        painter.setPen(withOpacity(Qt::white, line.opacity));
        painter.drawText(QPointF(panel.left() + textInset, panel.top() + line.bottom - metrics.descent()), line.text);
    }
}

}

Rect EyedropperMagnifier::frame(Point pointer) const
{
    return {placed(pointer.x, panelSize.width, viewSize.width), placed(pointer.y, panelSize.height, viewSize.height),
            panelSize.width, panelSize.height};
}

void EyedropperMagnifier::paint(QPainter &painter, const BackgroundEyedropperSession &session) const
{
    painter.save();
    painter.setRenderHint(QPainter::Antialiasing);
    const Point pointer = session.currentPointInView;
    const QRectF panel = UpwardSpace{viewSize.height}.down(frame(pointer));
    const double lensSide = panel.width() - 2 * lensInset;
    const QRectF lens(panel.left() + lensInset, panel.bottom() - lensInset - lensSide, lensSide, lensSide);
    painter.setBrush(withOpacity(Qt::black, 0.78));
    painter.setPen(QPen(withOpacity(Qt::white, 0.18), 1));
    painter.drawRoundedRect(panel, panelRadius, panelRadius);
    paintLens(painter, lens, session, middleOfPixel(pointer, pixelScale));
    paintReadOut(painter, panel, pointer, session.currentSample);
    painter.restore();
}

}
