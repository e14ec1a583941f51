#include "Editor/Painting/AnnotationPainter.h"

#include "Annotations/NumberLabel.h"
#include "Editor/Model/ArrowGeometry.h"
#include "Editor/Painting/EnhancedColors.h"
#include "Editor/Painting/RedactionPatches.h"
#include "Editor/Painting/TextPainter.h"
#include "Editor/Painting/TurnedPainter.h"
#include "Glass/ToolbarColorSwatch.h"
#include "Screen/ImageSpace.h"

#include <QLinearGradient>
#include <QPainter>
#include <QPainterPath>

#include <algorithm>
#include <cmath>

namespace duzedi {

namespace {

QPainterPath polyline(const std::vector<Point> &points)
{
    QPainterPath path(turned(points.front()));
    for (std::size_t i = 1; i < points.size(); ++i)
        path.lineTo(turned(points[i]));
    return path;
}

Point towards(Point from, Point to, double length)
{
    const double part = length / std::max(distance(from, to), 0.0001);
    return {from.x + (to.x - from.x) * part, from.y + (to.y - from.y) * part};
}

/// A polygon whose corners are a little round, starting at most `softness` before them.
QPainterPath softPolygon(const std::vector<Point> &points, double softness)
{
    QPainterPath path;
    for (std::size_t i = 0; i < points.size(); ++i) {
        const Point before = points[(i + points.size() - 1) % points.size()];
        const Point corner = points[i];
        const Point after = points[(i + 1) % points.size()];
        const Point start = towards(corner, before, std::min(softness, distance(corner, before) / 2));
        const Point end = towards(corner, after, std::min(softness, distance(corner, after) / 2));
        if (i == 0)
            path.moveTo(turned(start));
        else
            path.lineTo(turned(start));
        path.quadTo(turned(corner), turned(end));
    }
    path.closeSubpath();
    return path;
}

QPen roundPen(const QColor &color, double width)
{
    return {color, width, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin};
}

QPainterPath outline(ShapeKind kind, const Rect &rect)
{
    QPainterPath path;
    if (kind == ShapeKind::ellipse)
        path.addEllipse(turned(rect));
    else
        path.addRect(turned(rect));
    return path;
}

QColor withAlpha(QColor color, double alpha)
{
    color.setAlphaF(static_cast<float>(alpha));
    return color;
}

}

AnnotationPainter::AnnotationPainter(QPainter &painter, const PaintStyle &style, const QImage &image,
                                     RedactionPatches &patches)
    : m_painter(painter)
    , m_style(style)
    , m_image(image)
    , m_patches(patches)
{
    painter.save();
    painter.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    painter.translate(UpwardSpace{style.surfaceHeight}.down(style.origin));
    painter.scale(style.scale, -style.scale);
}

AnnotationPainter::~AnnotationPainter()
{
    m_painter.restore();
}

void AnnotationPainter::paint(const AnnotationItem &item)
{
    std::visit([this](const auto &kind) { paint(kind); }, item.payload);
}

void AnnotationPainter::paint(const RectangleAnnotation &shape)
{
    const double width = shownWidth(shape.lineWidth);
    const Rect rect = shape.kind == ShapeKind::rectangle ? sharpEdged(shape.rect, width) : shape.rect;
    const QPainterPath path = outline(shape.kind, rect);
    if (shape.fillMode == ShapeFillMode::fill)
        fillPath(path, shape.color);
    strokePath(path, width, shape.color);
}

void AnnotationPainter::paint(const ArrowAnnotation &arrow)
{
    const double width = shownWidth(arrow.lineWidth);
    const ArrowGeometry geometry = arrowGeometry(arrow.start, arrow.end, arrow.style, width);
    QPainterPath shape = softPolygon(geometry.outlinePoints, width * 0.35);
    if (arrow.style == ArrowStyle::geometric) {
        const QPainterPath shaft = polyline({geometry.shaftStart, geometry.shaftEnd});
        const QPen pen = roundPen(arrow.color, geometry.shaftLineWidth);
        shape = shape.united(QPainterPathStroker(pen).createStroke(shaft));
        if (m_style.enhancesColors && !m_style.wholeArrowsHaveRims)
            paintRims(shaft, geometry.shaftLineWidth, arrow.color);
    }
    if (m_style.enhancesColors && m_style.wholeArrowsHaveRims)
        paintRims(shape, 0, arrow.color);
    fillPath(shape, arrow.color);
}

void AnnotationPainter::paint(const LineAnnotation &line)
{
    strokePath(polyline({line.start, line.end}), shownWidth(line.lineWidth), line.color);
}

void AnnotationPainter::paint(const RedactionAnnotation &redaction)
{
    const Size size = pixelSize(m_image);
    const Rect part = redaction.rect.integral().intersection({0, 0, size.width, size.height});
    if (part.isEmpty())
        return;
    m_painter.save();
    m_painter.translate(part.minX(), part.maxY());
    m_painter.scale(1, -1);
    m_painter.drawImage(QRectF(0, 0, part.width, part.height),
                        m_patches.patch(m_image, part, redaction.mode, m_style.pictureScale));
    m_painter.restore();
}

void AnnotationPainter::paint(const StrokeAnnotation &stroke)
{
    if (stroke.points.size() < 2)
        return;
    const QPainterPath path = polyline(stroke.points);
    const double width = shownWidth(stroke.lineWidth);
    if (stroke.mode == StrokeMode::highlighter) {
        constexpr double highlighterAlpha = 0.28;
        m_painter.strokePath(path, roundPen(withAlpha(stroke.color, highlighterAlpha), width));
    } else {
        strokePath(path, width, m_style.keepsBrushOpacity ? stroke.color : withAlpha(stroke.color, 1));
    }
}

void AnnotationPainter::paint(const TextAnnotation &text)
{
    paintText(m_painter, text, m_style.text);
}

void AnnotationPainter::paint(const NumberAnnotation &number)
{
    const double diameter = std::max(number.diameter, m_style.minimumDiameter / m_style.scale);
    QPainterPath disc;
    disc.addEllipse(turned(Rect::centeredAt(number.center, {diameter, diameter})));
    if (m_style.enhancesColors)
        paintGlow(disc, annotationHaloColor(number.color));
    fillPath(disc, number.color);
    paintNumberLabel(m_painter, number.value, turned(number.center), diameter, number.color);
}

void AnnotationPainter::strokePath(const QPainterPath &path, double width, const QColor &color)
{
    if (m_style.enhancesColors)
        paintRims(path, width, color);
    m_painter.strokePath(path, roundPen(m_style.enhancesColors ? toolbarSwatchGradientTopColor(color) : color, width));
}

/// What sets a line of this width off from any picture: a light rim, and a dark one within it.
void AnnotationPainter::paintRims(const QPainterPath &path, double width, const QColor &color)
{
    const double halo = std::max(4.0, 4 / m_style.scale);
    const double depth = std::max(2.2, 2 / m_style.scale);
    m_painter.strokePath(path, roundPen(annotationHaloColor(color), width + halo));
    m_painter.strokePath(path, roundPen(annotationDepthColor(color), width + depth));
}

void AnnotationPainter::fillPath(const QPainterPath &path, const QColor &color)
{
    if (!m_style.enhancesColors) {
        m_painter.fillPath(path, color);
    } else if (!m_style.fillsHaveGradients) {
        m_painter.fillPath(path, toolbarSwatchGradientTopColor(color));
    } else {
        const QRectF bounds = path.boundingRect();
        QLinearGradient gradient(bounds.bottomLeft(), bounds.topLeft()); // y grows upwards
        gradient.setColorAt(0, toolbarSwatchGradientTopColor(color));
        gradient.setColorAt(0.5, color);
        gradient.setColorAt(1, toolbarSwatchGradientBottomColor(color));
        m_painter.fillPath(path, gradient);
    }
}

/// A soft light around a shape, a little lower than it.
void AnnotationPainter::paintGlow(const QPainterPath &path, const QColor &color)
{
    const double offset = std::max(m_style.scale, 0.8) / m_style.scale;
    const double radius = std::max(1.6 * m_style.scale, 1.2) / m_style.scale;
    const QPainterPath lowered = path.translated(0, -offset);
    for (const double reach : {2.0, 1.0, 0.4}) {
        const QColor layer = withAlpha(color, color.alphaF() * 0.4);
        m_painter.strokePath(lowered, QPen(layer, 2 * reach * radius));
    }
}

double AnnotationPainter::shownWidth(double lineWidth) const
{
    return std::max(lineWidth, m_style.minimumLineWidth / m_style.scale);
}

/// The rectangle moved by less than a pixel of the device, so that its line has sharp edges.
Rect AnnotationPainter::sharpEdged(const Rect &rect, double lineWidth) const
{
    const QTransform device = m_painter.deviceTransform();
    if (device.type() > QTransform::TxScale)
        return rect;
    const double reach = lineWidth / 2;
    const QPointF outer = device.map(QPointF(rect.minX() - reach, rect.minY() - reach));
    const QPointF opposite = device.map(QPointF(rect.maxX() + reach, rect.maxY() + reach));
    const auto whole = [](QPointF point) { return QPointF(std::round(point.x()), std::round(point.y())); };
    const QTransform image = device.inverted();
    const QPointF low = image.map(whole(outer));
    const QPointF high = image.map(whole(opposite));
    return Rect::between({low.x() + reach, low.y() + reach}, {high.x() - reach, high.y() - reach});
}

}
