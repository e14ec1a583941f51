#include "Recording/GIFAnnotationFrameRenderer.h"

#include "Annotations/AnnotationFont.h"
#include "Annotations/GlyphPicture.h"
#include "Annotations/NumberLabel.h"
#include "Geometry/UpwardSpace.h"
#include "Imaging/HiddenContent.h"
#include "Recording/GIFAnnotationPrototypeSession.h"

#include <QPainter>
#include <QPainterPath>
#include <QTextLayout>

#include <algorithm>
#include <cmath>
#include <numbers>

namespace duzedi {

namespace {

QColor withAlpha(QColor color, double alpha)
{
    color.setAlphaF(static_cast<float>(alpha));
    return color;
}

/// One line in the font of annotations, which stands on the origin.
GlyphPicture lineOf(const QString &text)
{
    QTextLayout layout(text, annotationFont(QFont::DemiBold));
    layout.beginLayout();
    const QTextLine line = layout.createLine();
    layout.endLayout();
    GlyphPicture picture;
    picture.add(layout.glyphRuns(), {0, -line.height()});
    return picture;
}

}

GIFAnnotationFrameRenderer::GIFAnnotationFrameRenderer(QPainter &painter, QSizeF surface, Size canvasSize)
    : m_painter(painter)
    , m_surface(surface)
    , m_scaleX(surface.width() / std::max(canvasSize.width, 1.0))
    , m_scaleY(surface.height() / std::max(canvasSize.height, 1.0))
    , m_scale(std::max(m_scaleX, m_scaleY))
{
}

void GIFAnnotationFrameRenderer::draw(const GIFPrototypeAnnotation &annotation) const
{
    m_painter.save();
    m_painter.setRenderHint(QPainter::Antialiasing);
    m_painter.setBrush(Qt::NoBrush);
    std::visit([this](const auto &payload) { drawPayload(payload); }, annotation.payload);
    m_painter.restore();
}

QPointF GIFAnnotationFrameRenderer::place(Point point) const
{
    return UpwardSpace{m_surface.height()}.down(Point{point.x * m_scaleX, point.y * m_scaleY});
}

QRectF GIFAnnotationFrameRenderer::place(const Rect &rect) const
{
    return UpwardSpace{m_surface.height()}.down(
        Rect{rect.x * m_scaleX, rect.y * m_scaleY, rect.width * m_scaleX, rect.height * m_scaleY});
}

/// The shaft ends inside the head, so that the tip stays sharp.
void GIFAnnotationFrameRenderer::drawPayload(const GIFPrototypeArrowAnnotation &arrow) const
{
    constexpr double headAngle = std::numbers::pi / 7;
    constexpr double shaftEnd = 0.72; // of the head's length, before the tip
    const QPointF start = place(arrow.start);
    const QPointF tip = place(arrow.end);
    const double angle = std::atan2(tip.y() - start.y(), tip.x() - start.x());
    const double head = m_scale * std::max(4 * arrow.lineWidth, 12.0);
    const auto behindTip = [&](double length, double turn) {
        return tip - length * QPointF(std::cos(angle + turn), std::sin(angle + turn));
    };
    const QColor color = toQColor(arrow.color);
    m_painter.setPen(QPen(color, m_scale * arrow.lineWidth, Qt::SolidLine, Qt::RoundCap));
    m_painter.drawLine(start, behindTip(head * shaftEnd, 0));
    m_painter.setPen(Qt::NoPen);
    m_painter.setBrush(color);
    m_painter.drawPolygon(QPolygonF({tip, behindTip(head, -headAngle), behindTip(head, headAngle)}));
}

void GIFAnnotationFrameRenderer::drawPayload(const GIFPrototypeRectangleAnnotation &rectangle) const
{
    if (rectangle.filled) {
        m_painter.fillRect(place(rectangle.rect), toQColor(rectangle.color));
        return;
    }
    m_painter.setPen(
        QPen(toQColor(rectangle.color), m_scale * rectangle.lineWidth, Qt::SolidLine, Qt::FlatCap, Qt::MiterJoin));
    m_painter.drawRect(place(rectangle.rect));
}

void GIFAnnotationFrameRenderer::drawPayload(const GIFPrototypeEllipseAnnotation &ellipse) const
{
    const QColor color = toQColor(ellipse.color);
    m_painter.setPen(ellipse.filled ? QPen(Qt::NoPen) : QPen(color, m_scale * ellipse.lineWidth));
    if (ellipse.filled)
        m_painter.setBrush(color);
    m_painter.drawEllipse(place(ellipse.rect));
}

void GIFAnnotationFrameRenderer::drawPayload(const GIFPrototypeLineAnnotation &line) const
{
    m_painter.setPen(QPen(toQColor(line.color), m_scale * line.lineWidth, Qt::SolidLine, Qt::RoundCap));
    m_painter.drawLine(place(line.start), place(line.end));
}

void GIFAnnotationFrameRenderer::drawPayload(const GIFPrototypeStrokeAnnotation &stroke) const
{
    if (stroke.points.size() < 2)
        return;
    constexpr double highlighterAlpha = 0.45;
    QColor color = toQColor(stroke.color);
    if (stroke.isHighlighter)
        color = withAlpha(color, highlighterAlpha);
    QPainterPath path(place(stroke.points.front()));
    for (const Point &point : stroke.points)
        path.lineTo(place(point));
    m_painter.strokePath(path, QPen(color, m_scale * stroke.lineWidth, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
}

/// Opaque everywhere: nothing of what it hides may be guessed.
void GIFAnnotationFrameRenderer::drawPayload(const GIFPrototypeRedactionAnnotation &redaction) const
{
    const QRectF frame = place(redaction.rect);
    const QRect pixels = frame.toAlignedRect() & QRectF({}, m_surface).toAlignedRect();
    if (pixels.isEmpty())
        return;
    const double side = std::min(frame.width(), frame.height());
    QImage patch;
    if (!m_source.isNull()) {
        patch = redaction.mode == GIFPrototypeRedactionAnnotation::Mode::mosaic
            ? mosaicPatch(m_source, pixels, static_cast<int>(std::max(side / 7, 6.0)))
            : blurredPatch(m_source, pixels, std::max(side / 3, 24.0)); // less leaves words to be guessed
    }
    if (patch.isNull())
        m_painter.fillRect(pixels, QColor(72, 72, 76));
    else
        m_painter.drawImage(pixels, patch);
    m_painter.fillRect(pixels, withAlpha(Qt::black, 0.28));
    m_painter.setPen(QPen(withAlpha(Qt::white, 0.38), std::max(m_scale, 1.0)));
    m_painter.drawRect(QRectF(pixels).adjusted(0.5, 0.5, -0.5, -0.5));
}

void GIFAnnotationFrameRenderer::drawPayload(const GIFPrototypeTextAnnotation &text) const
{
    constexpr double outline = 0.04; // of the font's size; half of it lies below the letters
    const GlyphPicture line = lineOf(text.text);
    const double scale = m_scale * text.fontSize / annotationFontPixels;
    m_painter.translate(place(text.origin));
    m_painter.scale(scale, scale);
    m_painter.strokePath(line.outline(), QPen(withAlpha(Qt::black, 0.26), outline * annotationFontPixels));
    line.paint(m_painter, toQColor(text.color));
}

void GIFAnnotationFrameRenderer::drawPayload(const GIFPrototypeNumberAnnotation &number) const
{
    const double diameter = m_scale * number.diameter;
    const QColor color = toQColor(number.color);
    m_painter.translate(place(number.center));
    m_painter.scale(1, -1);
    m_painter.setPen(Qt::NoPen);
    m_painter.setBrush(color);
    m_painter.drawEllipse(QPointF(), diameter / 2, diameter / 2);
    paintNumberLabel(m_painter, number.value, {}, diameter, color);
}

QImage annotatedFrame(const QImage &picture, const GIFAnnotationExportPlan &plan, double time)
{
    const auto annotations = plan.timeline.activeAnnotations(time);
    if (annotations.empty())
        return picture;
    QImage result = picture;
    QPainter painter(&result);
    GIFAnnotationFrameRenderer renderer(painter, picture.size(), plan.canvasSize);
    renderer.setSource(picture);
    for (const GIFPrototypeAnnotation &annotation : annotations)
        renderer.draw(annotation);
    return result;
}

}
