#pragma once

#include "Values/TextEnum.h"

#include <QColor>

namespace duzedi {

DUZEDI_TEXT_ENUM(ShapeKind, rectangle, ellipse)
DUZEDI_TEXT_ENUM(ShapeFillMode, stroke, fill)
/// `brush` is a tapered outline, `geometric` a straight shaft with a notched head.
DUZEDI_TEXT_ENUM(ArrowStyle, brush, geometric)
DUZEDI_TEXT_ENUM(RedactionMode, blur, mosaic)
DUZEDI_TEXT_ENUM(StrokeMode, brush, highlighter)

/// The tools of the editor, in the order of the primary toolbar.
DUZEDI_TEXT_ENUM(AnnotationTool, shape, arrow, line, redaction, brush, highlighter, text, number)

/// What new annotations look like. Sizes are pixels of the annotated image.
struct AnnotationStyle {
    QColor color;
    ShapeKind shapeKind = ShapeKind::rectangle;
    ShapeFillMode shapeFillMode = ShapeFillMode::stroke;
    ArrowStyle arrowStyle = ArrowStyle::brush;
    RedactionMode redactionMode = RedactionMode::blur;
    double shapeStrokeWidth = 3;
    double arrowStrokeWidth = 4;
    double lineStrokeWidth = 4;
    double brushStrokeWidth = 4;
    double textFontSize = 24;

    bool operator==(const AnnotationStyle &) const = default;
};

}
