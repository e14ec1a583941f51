#include "Editor/Canvas/CanvasHits.h"

#include "Editor/Canvas/CanvasAnnotations.h"
#include "Editor/Canvas/TextPlace.h"
#include "Editor/Model/ArrowGeometry.h"
#include "Editor/Model/Handles.h"
#include "Editor/Model/HitGeometry.h"
#include "Editor/Model/Rotation.h"

#include <algorithm>

namespace duzedi {

namespace {

/// Finds annotations under a point. Its slack is the same on the screen at every zoom.
class HitTest {
public:
    HitTest(const CanvasState &state, Point point)
        : m_state(state)
        , m_point(point)
        , m_viewPoint(1 / std::max(state.displayScale, 0.0001))
    {
    }

    bool operator()(const RectangleAnnotation &shape) const
    {
        const auto isInside = [&](const Rect &rect) {
            return shape.kind == ShapeKind::ellipse ? pointInEllipse(m_point, rect) : rect.contains(m_point);
        };
        if (shape.fillMode == ShapeFillMode::fill)
            return isInside(shape.rect);
        const double reach = lineReach(shape.lineWidth);
        return isInside(shape.rect.insetBy(-reach, -reach)) && !isInside(shape.rect.insetBy(reach, reach));
    }

    bool operator()(const ArrowAnnotation &arrow) const
    {
        const ArrowGeometry geometry = arrowGeometry(arrow.start, arrow.end, arrow.style, arrow.lineWidth);
        return distanceToSegment(m_point, geometry.shaftStart, geometry.shaftEnd) <= lineReach(geometry.shaftLineWidth)
            || containsPolygon(m_point, geometry.outlinePoints);
    }

    bool operator()(const LineAnnotation &line) const
    {
        return distanceToSegment(m_point, line.start, line.end) <= lineReach(line.lineWidth);
    }

    bool operator()(const RedactionAnnotation &redaction) const { return redaction.rect.contains(m_point); }

    bool operator()(const StrokeAnnotation &stroke) const
    {
        const double reach =
            stroke.mode == StrokeMode::highlighter ? plainLineReach(stroke.lineWidth) : lineReach(stroke.lineWidth);
        for (std::size_t i = 1; i < stroke.points.size(); ++i) {
            if (distanceToSegment(m_point, stroke.points[i - 1], stroke.points[i]) <= reach)
                return true;
        }
        return false;
    }

    bool operator()(const TextAnnotation &text) const
    {
        const auto block = textBlock(text, textLimits(m_state));
        const Rect box = Rect::at(text.origin, block->size());
        const Rect written = Rect::at(text.origin, {block->textWidth(), block->size().height});
        return written.contains(rotated(m_point, box.center(), -text.rotation));
    }

    bool operator()(const NumberAnnotation &number) const
    {
        return distance(m_point, number.center) <= 2 * m_viewPoint + number.diameter / 2;
    }

private:
    [[nodiscard]] double plainLineReach(double width) const { return 4 * m_viewPoint + std::max(0.0, width / 2); }
    [[nodiscard]] double lineReach(double width) const
    {
        constexpr double halo = 4;
        return plainLineReach(m_state.enhancesColors ? width + halo : width);
    }

    const CanvasState &m_state;
    Point m_point;
    double m_viewPoint = 1; // in image pixels
};

bool grabs(const Rect &handle, Point viewPoint)
{
    return handle.insetBy(-handleSlack, -handleSlack).contains(viewPoint);
}

template <typename Handles>
std::vector<AnnotationHandle> annotationHandles(const Handles &corners)
{
    std::vector<AnnotationHandle> handles;
    for (const CornerHandle &handle : corners)
        handles.push_back({handle.corner, handle.rect});
    return handles;
}

/// The handles of each kind of annotation; most have none.
struct HandlesOf {
    const CanvasState &state;

    std::vector<AnnotationHandle> operator()(const RectangleAnnotation &shape) const
    {
        return annotationHandles(handleRects(imageRectToViewRect(state, shape.rect), state.pixelScale));
    }
    std::vector<AnnotationHandle> operator()(const NumberAnnotation &number) const
    {
        const Rect square = Rect::centeredAt(number.center, {number.diameter, number.diameter});
        return annotationHandles(cornerHandleRects(imageRectToViewRect(state, square), state.pixelScale));
    }
    std::vector<AnnotationHandle> operator()(const ArrowAnnotation &arrow) const
    {
        return ends(arrow.start, arrow.end);
    }
    std::vector<AnnotationHandle> operator()(const LineAnnotation &line) const { return ends(line.start, line.end); }
    std::vector<AnnotationHandle> operator()(const RedactionAnnotation &) const { return {}; }
    std::vector<AnnotationHandle> operator()(const StrokeAnnotation &) const { return {}; }
    std::vector<AnnotationHandle> operator()(const TextAnnotation &) const { return {}; }

    [[nodiscard]] std::vector<AnnotationHandle> ends(Point start, Point end) const
    {
        return {{LinearAnnotationEndpoint::start, handleRectAt(imageToView(state, start), state.pixelScale)},
                {LinearAnnotationEndpoint::end, handleRectAt(imageToView(state, end), state.pixelScale)}};
    }
};

}

bool annotationContains(const CanvasState &state, const AnnotationItem &item, Point imagePoint)
{
    return std::visit(HitTest(state, imagePoint), item.payload);
}

std::optional<AnnotationHit> annotationHit(const CanvasState &state, Point imagePoint)
{
    for (std::size_t i = state.annotations.size(); i > 0; --i) {
        if (annotationContains(state, state.annotations[i - 1], imagePoint))
            return AnnotationHit{state.annotations[i - 1], i - 1};
    }
    return std::nullopt;
}

std::vector<AnnotationHandle> selectedAnnotationHandles(const CanvasState &state)
{
    const AnnotationItem *selected = selectedAnnotation(state);
    return selected ? std::visit(HandlesOf{state}, selected->payload) : std::vector<AnnotationHandle>{};
}

std::optional<AnnotationHandle> selectedHandleHit(const CanvasState &state, Point viewPoint)
{
    for (const AnnotationHandle &handle : selectedAnnotationHandles(state)) {
        if (grabs(handle.rect, viewPoint))
            return handle;
    }
    return std::nullopt;
}

std::optional<ResizeCorner> selectionHandleHit(const CanvasState &state, Point viewPoint)
{
    if (state.phase != EditorPhase::adjustingSelection)
        return std::nullopt;
    for (const CornerHandle &handle : handleRects(state.displayedImageRect, state.pixelScale)) {
        if (grabs(handle.rect, viewPoint))
            return handle.corner;
    }
    return std::nullopt;
}

}
