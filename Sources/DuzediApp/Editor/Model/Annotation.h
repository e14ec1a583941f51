#pragma once

#include "Editor/Model/AnnotationStyle.h"
#include "Geometry/Rect.h"

#include <QColor>
#include <QString>
#include <QUuid>

#include <cstdint>
#include <optional>
#include <variant>
#include <vector>

namespace duzedi {

// All geometry is in pixels of the annotated image, with the origin at its lower left.

/// A rectangle, or the ellipse inside it.
struct RectangleAnnotation {
    QUuid id;
    Rect rect;
    ShapeKind kind = ShapeKind::rectangle;
    ShapeFillMode fillMode = ShapeFillMode::stroke;
    QColor color;
    double lineWidth = 0;

    bool operator==(const RectangleAnnotation &) const = default;
};

struct ArrowAnnotation {
    QUuid id;
    Point start; // the tail
    Point end; // the tip
    ArrowStyle style = ArrowStyle::brush;
    QColor color;
    double lineWidth = 0;

    bool operator==(const ArrowAnnotation &) const = default;
};

struct LineAnnotation {
    QUuid id;
    Point start;
    Point end;
    QColor color;
    double lineWidth = 0;

    bool operator==(const LineAnnotation &) const = default;
};

struct RedactionAnnotation {
    QUuid id;
    Rect rect;
    RedactionMode mode = RedactionMode::blur;

    bool operator==(const RedactionAnnotation &) const = default;
};

struct StrokeAnnotation {
    QUuid id;
    std::vector<Point> points; // in drawing order
    StrokeMode mode = StrokeMode::brush;
    QColor color;
    double lineWidth = 0;

    bool operator==(const StrokeAnnotation &) const = default;
};

struct TextAnnotation {
    QUuid id;
    Point origin; // lower left of the unrotated box
    QString text;
    QColor color;
    double fontSize = 0;
    std::optional<double> layoutWidth; // where lines wrap; absent means by itself
    double rotation = 0; // radians, counter-clockwise, about the centre of the box

    bool operator==(const TextAnnotation &) const = default;
};

struct NumberAnnotation {
    QUuid id;
    Point center;
    std::int64_t value = 0;
    QColor color;
    double diameter = 0;

    bool operator==(const NumberAnnotation &) const = default;
};

/// One thing drawn on a screenshot.
struct AnnotationItem {
    std::variant<RectangleAnnotation, ArrowAnnotation, LineAnnotation, RedactionAnnotation, StrokeAnnotation,
                 TextAnnotation, NumberAnnotation>
        payload;

    [[nodiscard]] QUuid id() const;
    [[nodiscard]] AnnotationItem offsetBy(double dx, double dy) const;
    /// Whether both look the same, whoever they are.
    [[nodiscard]] bool isEffectivelyEqual(const AnnotationItem &other) const;

    template <typename Kind>
    [[nodiscard]] const Kind *as() const
    {
        return std::get_if<Kind>(&payload);
    }

    bool operator==(const AnnotationItem &) const = default;
};

}
