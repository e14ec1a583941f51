#pragma once

#include "Editor/Model/AnnotationStyle.h"
#include "Geometry/Rect.h"

#include <optional>
#include <vector>

namespace duzedi {

/// The outline of an arrow, in the unit and space of its ends.
struct ArrowGeometry {
    Point shaftStart;
    Point shaftEnd;
    Point tip;
    Point left; // wing of the head, seen from the tail with y growing upwards
    Point right;
    std::optional<Point> notch; // at the back of a geometric head
    /// The head of a geometric arrow, the whole brush arrow.
    std::vector<Point> outlinePoints;
    /// What a geometric shaft is stroked with; the width of a brush arrow's neck.
    double shaftLineWidth = 0;
};

[[nodiscard]] ArrowGeometry arrowGeometry(Point start, Point end, ArrowStyle style, double lineWidth);

}
