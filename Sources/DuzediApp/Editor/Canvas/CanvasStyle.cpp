#include "Editor/Canvas/CanvasStyle.h"

#include "Editor/Canvas/CanvasAnnotations.h"
#include "Editor/Canvas/TextPlace.h"
#include "Editor/Model/AnnotationSizes.h"

namespace duzedi {

namespace {

/// Changes the selected annotation if it is of this kind.
template <typename Kind, typename Value>
void restyleSelected(CanvasState &state, Value Kind::*field, const std::type_identity_t<Value> &value)
{
    if (const auto *selected = selectedAnnotationAs<Kind>(state)) {
        Kind restyled = *selected;
        restyled.*field = value;
        updateAnnotation(state, {restyled});
    }
}

/// The tool whose width the selected annotation has.
std::optional<AnnotationTool> toolOfSelectedWidth(const CanvasState &state)
{
    if (selectedAnnotationAs<RectangleAnnotation>(state))
        return AnnotationTool::shape;
    if (selectedAnnotationAs<ArrowAnnotation>(state))
        return AnnotationTool::arrow;
    if (selectedAnnotationAs<LineAnnotation>(state))
        return AnnotationTool::line;
    const auto *stroke = selectedAnnotationAs<StrokeAnnotation>(state);
    if (stroke && stroke->mode == StrokeMode::brush)
        return AnnotationTool::brush;
    return std::nullopt;
}

double *ownStrokeWidth(AnnotationStyle &style, AnnotationTool tool)
{
    switch (tool) {
    case AnnotationTool::shape:
        return &style.shapeStrokeWidth;
    case AnnotationTool::arrow:
        return &style.arrowStrokeWidth;
    case AnnotationTool::line:
        return &style.lineStrokeWidth;
    case AnnotationTool::brush:
        return &style.brushStrokeWidth;
    case AnnotationTool::highlighter:
    case AnnotationTool::redaction:
    case AnnotationTool::text:
    case AnnotationTool::number:
        break;
    }
    return nullptr;
}

void adopt(AnnotationStyle &style, const RectangleAnnotation &shape)
{
    style.shapeKind = shape.kind;
    style.shapeFillMode = shape.fillMode;
    style.shapeStrokeWidth = validStrokeWidth(shape.lineWidth);
}

void adopt(AnnotationStyle &style, const ArrowAnnotation &arrow)
{
    style.arrowStyle = arrow.style;
    style.arrowStrokeWidth = validStrokeWidth(arrow.lineWidth);
}

void adopt(AnnotationStyle &style, const LineAnnotation &line)
{
    style.lineStrokeWidth = validStrokeWidth(line.lineWidth);
}

void adopt(AnnotationStyle &style, const RedactionAnnotation &redaction)
{
    style.redactionMode = redaction.mode;
}

void adopt(AnnotationStyle &style, const StrokeAnnotation &stroke)
{
    if (stroke.mode == StrokeMode::brush)
        style.brushStrokeWidth = validStrokeWidth(stroke.lineWidth);
}

void adopt(AnnotationStyle &style, const TextAnnotation &text)
{
    style.textFontSize = nearestTextFontSize(text.fontSize);
    style.color = text.color;
}

void adopt(AnnotationStyle &, const NumberAnnotation &) { }

}

void toggleTool(CanvasState &state, AnnotationTool tool)
{
    if (state.selectedTool == tool) {
        state.selectedTool.reset();
        state.phase = state.canAdjustSelection() ? EditorPhase::adjustingSelection : EditorPhase::annotating;
    } else {
        state.interactionMode = EditorInteractionMode::annotation;
        state.selectedTool = tool;
    }
}

void chooseShapeKind(CanvasState &state, ShapeKind kind)
{
    state.style.shapeKind = kind;
    restyleSelected(state, &RectangleAnnotation::kind, kind);
}

void chooseShapeFillMode(CanvasState &state, ShapeFillMode mode)
{
    state.style.shapeFillMode = mode;
    restyleSelected(state, &RectangleAnnotation::fillMode, mode);
}

void chooseArrowStyle(CanvasState &state, ArrowStyle style)
{
    state.style.arrowStyle = style;
    restyleSelected(state, &ArrowAnnotation::style, style);
}

void chooseRedactionMode(CanvasState &state, RedactionMode mode)
{
    state.style.redactionMode = mode;
}

void chooseTextFontSize(CanvasState &state, double size)
{
    state.style.textFontSize = nearestTextFontSize(size);
    if (const auto *selected = selectedAnnotationAs<TextAnnotation>(state)) {
        TextAnnotation resized = *selected;
        resized.fontSize = state.style.textFontSize;
        resized.origin = originAfterChange(state, *selected, resized);
        updateAnnotation(state, {resized});
    }
}

std::optional<StrokeWidthChoice> chooseStrokeWidth(CanvasState &state, double width)
{
    const auto selected = toolOfSelectedWidth(state);
    const auto tool = selected ? selected : state.selectedTool;
    if (!tool)
        return std::nullopt;
    const double valid = validStrokeWidth(width);
    if (double *own = ownStrokeWidth(state.style, *tool))
        *own = valid;
    if (selected) {
        restyleSelected(state, &RectangleAnnotation::lineWidth, valid);
        restyleSelected(state, &ArrowAnnotation::lineWidth, valid);
        restyleSelected(state, &LineAnnotation::lineWidth, valid);
        restyleSelected(state, &StrokeAnnotation::lineWidth, valid);
    }
    return StrokeWidthChoice{valid, *tool};
}

void chooseColor(CanvasState &state, const QColor &color, bool recordsUndo)
{
    state.style.color = color;
    if (state.activeText)
        state.activeText->item.color = color;
    if (!selectedAnnotationAs<TextAnnotation>(state))
        return;
    const AnnotationItem before = *selectedAnnotation(state);
    restyleSelected(state, &TextAnnotation::color, color);
    if (recordsUndo)
        recordReplacement(state, before);
}

double currentStrokeWidth(const CanvasState &state)
{
    AnnotationStyle style = state.style;
    const auto selected = toolOfSelectedWidth(state);
    const auto tool = selected ? selected : state.selectedTool;
    const double *own = tool ? ownStrokeWidth(style, *tool) : nullptr;
    return own ? *own : style.arrowStrokeWidth;
}

void adoptSelectedStyle(CanvasState &state)
{
    if (const AnnotationItem *selected = selectedAnnotation(state))
        std::visit([&](const auto &kind) { adopt(state.style, kind); }, selected->payload);
}

}
