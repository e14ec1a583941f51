#pragma once

#include "Geometry/Rect.h"
#include "Values/TextEnum.h"

#include <QUuid>

#include <cstdint>
#include <variant>
#include <vector>

namespace duzedi {

DUZEDI_TEXT_ENUM(GIFPrototypeTool, arrow, rectangle, ellipse, line, brush, highlighter, redaction, text, number)

/// Parts from 0 to 1.
struct GIFPrototypeColor {
    double red = 0;
    double green = 0;
    double blue = 0;
    double alpha = 1;

    bool operator==(const GIFPrototypeColor &) const = default;
};

// What can be drawn on a recording, in points of the recorded region, from its lower left corner.

struct GIFPrototypeArrowAnnotation {
    Point start;
    Point end;
    GIFPrototypeColor color;
    double lineWidth = 4;
    bool operator==(const GIFPrototypeArrowAnnotation &) const = default;
};

struct GIFPrototypeRectangleAnnotation {
    Rect rect;
    GIFPrototypeColor color;
    double lineWidth = 4;
    bool filled = false;
    bool operator==(const GIFPrototypeRectangleAnnotation &) const = default;
};

struct GIFPrototypeEllipseAnnotation {
    Rect rect;
    GIFPrototypeColor color;
    double lineWidth = 4;
    bool filled = false;
    bool operator==(const GIFPrototypeEllipseAnnotation &) const = default;
};

struct GIFPrototypeLineAnnotation {
    Point start;
    Point end;
    GIFPrototypeColor color;
    double lineWidth = 4;
    bool operator==(const GIFPrototypeLineAnnotation &) const = default;
};

struct GIFPrototypeStrokeAnnotation {
    std::vector<Point> points;
    GIFPrototypeColor color;
    double lineWidth = 5;
    bool isHighlighter = false;
    bool operator==(const GIFPrototypeStrokeAnnotation &) const = default;
};

DUZEDI_TEXT_ENUM(GIFPrototypeRedactionMode, blur, mosaic)

struct GIFPrototypeRedactionAnnotation {
    using Mode = GIFPrototypeRedactionMode;
    Rect rect;
    Mode mode = Mode::blur;
    bool operator==(const GIFPrototypeRedactionAnnotation &) const = default;
};

struct GIFPrototypeTextAnnotation {
    Point origin;
    QString text;
    GIFPrototypeColor color;
    double fontSize = 24;
    bool operator==(const GIFPrototypeTextAnnotation &) const = default;
};

struct GIFPrototypeNumberAnnotation {
    Point center;
    std::int64_t value = 1;
    GIFPrototypeColor color;
    double diameter = 28;
    bool operator==(const GIFPrototypeNumberAnnotation &) const = default;
};

using GIFPrototypeAnnotationPayload =
    std::variant<GIFPrototypeArrowAnnotation, GIFPrototypeRectangleAnnotation, GIFPrototypeEllipseAnnotation,
                 GIFPrototypeLineAnnotation, GIFPrototypeStrokeAnnotation, GIFPrototypeRedactionAnnotation,
                 GIFPrototypeTextAnnotation, GIFPrototypeNumberAnnotation>;

struct GIFPrototypeAnnotation {
    QUuid id = QUuid::createUuid();
    GIFPrototypeAnnotationPayload payload;
    bool operator==(const GIFPrototypeAnnotation &) const = default;
};

DUZEDI_TEXT_ENUM(GIFAnnotationEventKind, add, deactivate, reactivate)

/// Something that became visible or vanished while the recording ran, at a second of it.
struct GIFAnnotationEvent {
    using Kind = GIFAnnotationEventKind;
    Kind kind = Kind::add;
    double time = 0;
    GIFPrototypeAnnotation annotation; // only its id counts where it was added before
    bool operator==(const GIFAnnotationEvent &) const = default;
};

/// All that was drawn, undone and redone, in the order in which it happened.
struct GIFAnnotationTimeline {
    std::vector<GIFAnnotationEvent> events;

    /// What is visible then, the first to be drawn first. What was undone and redone keeps its place.
    [[nodiscard]] std::vector<GIFPrototypeAnnotation> activeAnnotations(double time) const;
    bool operator==(const GIFAnnotationTimeline &) const = default;
};

/// What an export needs to draw the annotations into frames of any size.
struct GIFAnnotationExportPlan {
    GIFAnnotationTimeline timeline;
    Size canvasSize; // points
};

}
