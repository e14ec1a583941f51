#pragma once

#include "Editor/Model/Annotation.h"
#include "Editor/Painting/PaintStyle.h"

#include <QImage>

class QPainter;
class QPainterPath;

namespace duzedi {

class RedactionPatches;

/// Paints annotations in pixels of the image, with y growing upwards, on a painter that it turns that way for its
/// lifetime.
class AnnotationPainter {
public:
    AnnotationPainter(QPainter &painter, const PaintStyle &style, const QImage &image, RedactionPatches &patches);
    ~AnnotationPainter();
    AnnotationPainter(const AnnotationPainter &) = delete;
    AnnotationPainter &operator=(const AnnotationPainter &) = delete;

    void paint(const AnnotationItem &item);

private:
    void paint(const RectangleAnnotation &shape);
    void paint(const ArrowAnnotation &arrow);
    void paint(const LineAnnotation &line);
    void paint(const RedactionAnnotation &redaction);
    void paint(const StrokeAnnotation &stroke);
    void paint(const TextAnnotation &text);
    void paint(const NumberAnnotation &number);

    void strokePath(const QPainterPath &path, double width, const QColor &color);
    void paintRims(const QPainterPath &path, double width, const QColor &color);
    void fillPath(const QPainterPath &path, const QColor &color);
    void paintGlow(const QPainterPath &path, const QColor &color);

    [[nodiscard]] double shownWidth(double lineWidth) const;
    [[nodiscard]] Rect sharpEdged(const Rect &rect, double lineWidth) const;

    QPainter &m_painter;
    PaintStyle m_style;
    const QImage &m_image;
    RedactionPatches &m_patches;
};

}
