#pragma once

#include "Recording/GIFAnnotationTimeline.h"

#include <QImage>

class QPainter;

namespace duzedi {

/// Draws annotations, live over the recorded region and into the frames of a GIF.
class GIFAnnotationFrameRenderer {
public:
    /// For a surface of any size that shows a canvas of `canvasSize` points.
    GIFAnnotationFrameRenderer(QPainter &painter, QSizeF surface, Size canvasSize);

    /// What hides something does it with the pixels below; without them it covers them.
    void setSource(const QImage &image) { m_source = image; }
    void draw(const GIFPrototypeAnnotation &annotation) const;

private:
    [[nodiscard]] QPointF place(Point point) const;
    [[nodiscard]] QRectF place(const Rect &rect) const;
    void drawPayload(const GIFPrototypeArrowAnnotation &arrow) const;
    void drawPayload(const GIFPrototypeRectangleAnnotation &rectangle) const;
    void drawPayload(const GIFPrototypeEllipseAnnotation &ellipse) const;
    void drawPayload(const GIFPrototypeLineAnnotation &line) const;
    void drawPayload(const GIFPrototypeStrokeAnnotation &stroke) const;
    void drawPayload(const GIFPrototypeRedactionAnnotation &redaction) const;
    void drawPayload(const GIFPrototypeTextAnnotation &text) const;
    void drawPayload(const GIFPrototypeNumberAnnotation &number) const;

    QPainter &m_painter;
    QSizeF m_surface;
    double m_scaleX;
    double m_scaleY;
    double m_scale; // of widths and sizes
    QImage m_source;
};

/// The picture with what was drawn on it by then.
[[nodiscard]] QImage annotatedFrame(const QImage &picture, const GIFAnnotationExportPlan &plan, double time);

}
