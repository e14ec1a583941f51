#include "Editor/Input/AnnotationDraft.h"

#include "Editor/Model/AnnotationSizes.h"
#include "Editor/Model/ResizeGeometry.h"

namespace duzedi {

namespace {

struct DrawTo {
    Point origin;
    Point pointer;

    void operator()(RectangleAnnotation &shape) const { shape.rect = Rect::between(origin, pointer); }
    void operator()(RedactionAnnotation &redaction) const { redaction.rect = Rect::between(origin, pointer); }
    void operator()(ArrowAnnotation &arrow) const { arrow.end = pointer; }
    void operator()(LineAnnotation &line) const { line.end = pointer; }
    void operator()(StrokeAnnotation &stroke) const
    {
        if (distance(stroke.points.back(), pointer) >= 1)
            stroke.points.push_back(pointer);
    }
    void operator()(TextAnnotation &) const { }
    void operator()(NumberAnnotation &) const { }
};

bool finish(Rect &rect)
{
    const bool isLargeEnough = rect.width >= minimumShapeSide && rect.height >= minimumShapeSide;
    rect = rect.integral();
    return isLargeEnough;
}

struct Finish {
    bool operator()(RectangleAnnotation &shape) const { return finish(shape.rect); }
    bool operator()(RedactionAnnotation &redaction) const { return finish(redaction.rect); }
    bool operator()(const ArrowAnnotation &arrow) const
    {
        return distance(arrow.start, arrow.end) >= minimumLineLength;
    }
    bool operator()(const LineAnnotation &line) const { return distance(line.start, line.end) >= minimumLineLength; }
    bool operator()(StrokeAnnotation &stroke) const
    {
        stroke.points = deduplicatedStrokePoints(stroke.points);
        return stroke.points.size() >= 2;
    }
    bool operator()(const TextAnnotation &) const { return false; }
    bool operator()(const NumberAnnotation &) const { return false; }
};

}

std::optional<AnnotationItem> newDraft(AnnotationTool tool, const AnnotationStyle &style, Point point)
{
    const QUuid id = QUuid::createUuid();
    const auto stroke = [&](StrokeMode mode, double width) {
        return AnnotationItem{StrokeAnnotation{id, {point}, mode, style.color, width}};
    };
    switch (tool) {
    case AnnotationTool::shape:
        return AnnotationItem{RectangleAnnotation{id, Rect::at(point, {}), style.shapeKind, style.shapeFillMode,
                                                  style.color, style.shapeStrokeWidth}};
    case AnnotationTool::arrow:
        return AnnotationItem{ArrowAnnotation{id, point, point, style.arrowStyle, style.color, style.arrowStrokeWidth}};
    case AnnotationTool::line:
        return AnnotationItem{LineAnnotation{id, point, point, style.color, style.lineStrokeWidth}};
    case AnnotationTool::redaction:
        return AnnotationItem{RedactionAnnotation{id, Rect::at(point, {}), style.redactionMode}};
    case AnnotationTool::brush:
        return stroke(StrokeMode::brush, style.brushStrokeWidth);
    case AnnotationTool::highlighter:
        return stroke(StrokeMode::highlighter, highlighterWidth);
    case AnnotationTool::text:
    case AnnotationTool::number:
        break;
    }
    return std::nullopt;
}

void drawDraftTo(AnnotationItem &draft, Point origin, Point pointer)
{
    std::visit(DrawTo{origin, pointer}, draft.payload);
}

bool finishDraft(AnnotationItem &draft)
{
    return std::visit(Finish{}, draft.payload);
}

}
