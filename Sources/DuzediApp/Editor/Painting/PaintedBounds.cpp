#include "Editor/Painting/PaintedBounds.h"

#include "Editor/Model/ArrowGeometry.h"
#include "Editor/Model/Rotation.h"

#include <algorithm>

namespace duzedi {

namespace {

Rect grown(const Rect &rect, double reach)
{
    // Not through insetBy: a straight line has no height, but is painted.
    return {rect.x - reach, rect.y - reach, rect.width + 2 * reach, rect.height + 2 * reach};
}

struct Bounds {
    const PaintStyle &style;

    /// How far a line reaches from its path.
    [[nodiscard]] double reach(double lineWidth) const
    {
        constexpr double halo = 4;
        return std::max(lineWidth, style.minimumLineWidth / style.scale) / 2 + std::max(halo, halo / style.scale) / 2;
    }

    Rect operator()(const RectangleAnnotation &shape) const { return grown(shape.rect, reach(shape.lineWidth)); }
    Rect operator()(const ArrowAnnotation &arrow) const
    {
        const ArrowGeometry widest = arrowGeometry(arrow.start, arrow.end, arrow.style, 2 * reach(arrow.lineWidth));
        std::vector<Point> points = widest.outlinePoints;
        points.push_back(widest.shaftStart);
        return grown(Rect::around(points), reach(widest.shaftLineWidth));
    }
    Rect operator()(const LineAnnotation &line) const
    {
        return grown(Rect::between(line.start, line.end), reach(line.lineWidth));
    }
    Rect operator()(const RedactionAnnotation &redaction) const { return redaction.rect.integral(); }
    Rect operator()(const StrokeAnnotation &stroke) const
    {
        return grown(Rect::around(stroke.points), reach(stroke.lineWidth));
    }
    Rect operator()(const TextAnnotation &text) const
    {
        const Rect box = textBox(text, style.text);
        const double overhang = std::max(text.fontSize, style.text.minimumFontSize) / 2; // of letters beyond their box
        return rotatedBoundingRect(grown(box, overhang), box.center(), text.rotation);
    }
    Rect operator()(const NumberAnnotation &number) const
    {
        const double diameter = std::max(number.diameter, style.minimumDiameter / style.scale);
        return grown(Rect::centeredAt(number.center, {diameter, diameter}), 2 * reach(0));
    }
};

}

Rect paintedBounds(const AnnotationItem &item, const PaintStyle &style)
{
    const double softEdge = 1 / style.scale;
    return grown(std::visit(Bounds{style}, item.payload), softEdge);
}

}
