#include "Editor/Input/AnnotationGestures.h"

#include "Editor/Canvas/BackgroundPlace.h"
#include "Editor/Canvas/CanvasAnnotations.h"
#include "Editor/Canvas/CanvasHits.h"
#include "Editor/Canvas/TextPlace.h"
#include "Editor/Input/ActiveText.h"
#include "Editor/Input/AnnotationDraft.h"
#include "Editor/Model/AnnotationSizes.h"
#include "Editor/Model/ResizeGeometry.h"
#include "Editor/Model/Rotation.h"

#include <utility>

namespace duzedi {

namespace {

constexpr double rotationSnapDegrees = 6;

/// The text whose frame is shown.
std::optional<TextAnnotation> framedText(const CanvasState &state)
{
    if (state.activeText)
        return state.activeText->shownItem();
    const auto *selected = selectedAnnotationAs<TextAnnotation>(state);
    return selected ? std::optional(*selected) : std::nullopt;
}

/// Whether a stroke that begins on `item` is a new annotation, instead of moving the item. A redaction that moves would
/// uncover what it hides.
bool staysUnderStroke(const AnnotationItem &item, std::optional<AnnotationTool> tool)
{
    if (tool == AnnotationTool::redaction)
        return true;
    const bool isStroke = tool && tool != AnnotationTool::text && tool != AnnotationTool::number;
    return isStroke && item.as<RedactionAnnotation>();
}

void deleteFramedText(CanvasState &state)
{
    if (state.activeText) {
        endComposition(state);
        state.activeText->item.text.clear();
        commitActiveText(state);
    } else {
        deleteSelectedAnnotation(state);
    }
}

/// Where the changes of a gesture go.
void showChanged(CanvasState &state, AnnotationItem item)
{
    if (!state.activeText) {
        updateAnnotation(state, std::move(item));
    } else if (const auto *text = item.as<TextAnnotation>()) {
        state.activeText->item.origin = text->origin;
        state.activeText->item.layoutWidth = text->layoutWidth;
        state.activeText->item.rotation = text->rotation;
    }
}

/// Moves a handle of an annotation to the pointer.
struct MoveHandle {
    AnnotationHandlePart part;
    Point pointer;

    void operator()(RectangleAnnotation &shape) const
    {
        shape.rect = resizedRect(shape.rect, std::get<ResizeCorner>(part), pointer, minimumShapeSide).integral();
    }
    void operator()(NumberAnnotation &number) const
    {
        const Rect square = Rect::centeredAt(number.center, {number.diameter, number.diameter});
        const Rect resized =
            resizedSquare(square, std::get<ResizeCorner>(part), pointer, minimumNumberDiameter).integral();
        number.center = resized.center();
        number.diameter = std::min(resized.width, resized.height);
    }
    void operator()(ArrowAnnotation &arrow) const { moveEnd(arrow); }
    void operator()(LineAnnotation &line) const { moveEnd(line); }
    void operator()(RedactionAnnotation &) const { }
    void operator()(StrokeAnnotation &) const { }
    void operator()(TextAnnotation &) const { }

    template <typename Line>
    void moveEnd(Line &line) const
    {
        (std::get<LinearAnnotationEndpoint>(part) == LinearAnnotationEndpoint::start ? line.start : line.end) = pointer;
    }
};

/// One step of each gesture.
struct DragStep {
    CanvasState &state;
    Point view;
    Point pointer; // inside the image

    void operator()(const InteractionState::None &) const { }
    void operator()(const InteractionState::SelectingText &) const { }

    void operator()(const InteractionState::MovingPicture &moving) const
    {
        const Point way = view - moving.startPoint;
        moveOnBackground(state, moving.originalOrigin + Point{way.x / state.displayScale, way.y / state.displayScale});
    }

    void operator()(const InteractionState::Drawing &drawing) const
    {
        drawDraftTo(*state.draft, drawing.origin, pointer);
    }

    void operator()(const InteractionState::Dragging &dragging) const
    {
        const Point offset = pointer - dragging.startPoint;
        showChanged(state, dragging.originalItem.offsetBy(offset.x, offset.y));
    }

    void operator()(const InteractionState::MovingHandle &moving) const
    {
        AnnotationItem item = moving.originalItem;
        std::visit(MoveHandle{moving.part, pointer}, item.payload);
        showChanged(state, std::move(item));
    }

    void operator()(const InteractionState::ResizingText &resizing) const
    {
        const TextAnnotation &text = resizing.originalItem;
        const Point alongText = rotated(viewToImage(state, view) - resizing.startPoint, {}, -text.rotation);
        showChanged(state, {textWithWidth(state, text, resizing.originalWidth + alongText.x)});
    }

    void operator()(const InteractionState::RotatingText &rotating) const
    {
        TextAnnotation text = rotating.originalItem;
        const double turn = angleTo(viewToImage(state, view), rotating.center) - rotating.startAngle;
        text.rotation = snappedAngle(text.rotation + turn, rotationSnapDegrees);
        showChanged(state, {text});
    }
};

/// What a gesture leaves behind.
struct EndOfGesture {
    CanvasState &state;

    void operator()(const InteractionState::None &) const { }
    void operator()(const InteractionState::SelectingText &) const { }
    void operator()(const InteractionState::MovingPicture &) const { }
    void operator()(const InteractionState::Drawing &drawing) const
    {
        std::optional<AnnotationItem> draft = std::exchange(state.draft, std::nullopt);
        if (finishDraft(*draft))
            appendAnnotation(state, std::move(*draft));
        else if (const auto clicked = annotationHit(state, drawing.origin))
            selectAnnotation(state, clicked->item.id());
    }
    template <typename Change>
    void operator()(const Change &change) const
    {
        if (!state.activeText)
            recordReplacement(state, {change.originalItem});
    }
};

}

bool pressTextChrome(CanvasState &state, Point point)
{
    const auto text = framedText(state);
    const auto hit = text ? hitTarget(textChromeInView(state, *text), point) : std::nullopt;
    if (!hit)
        return false;
    const Point imagePoint = viewToImage(state, point);
    const Rect box = textBox(*text, textLimits(state));
    switch (*hit) {
    case TextChromeHit::content:
        return false;
    case TextChromeHit::border:
        state.interaction = {InteractionState::Dragging{imagePoint, {*text}}};
        break;
    case TextChromeHit::deleteButton:
        deleteFramedText(state);
        break;
    case TextChromeHit::resizeHandle:
        state.interaction = {InteractionState::ResizingText{imagePoint, *text, box.width}};
        break;
    case TextChromeHit::rotateHandle:
        state.interaction = {InteractionState::RotatingText{box.center(), angleTo(imagePoint, box.center()), *text}};
        break;
    }
    return true;
}

bool pressAnnotationHandle(CanvasState &state, Point point)
{
    const auto handle = selectedHandleHit(state, point);
    if (handle)
        state.interaction = {InteractionState::MovingHandle{handle->part, *selectedAnnotation(state)}};
    return handle.has_value();
}

bool pressAnnotation(CanvasState &state, Point point, int clickCount)
{
    const Point imagePoint = viewToImage(state, point);
    const auto hit = annotationHit(state, imagePoint);
    if (!hit)
        return false;
    const bool edits = clickCount > 1 && hit->item.as<TextAnnotation>();
    if (!edits && staysUnderStroke(hit->item, state.selectedTool))
        return false;
    if (edits) {
        beginEditingText(state, hit->item.id());
    } else {
        selectAnnotation(state, hit->item.id());
        state.interaction = {InteractionState::Dragging{imagePoint, hit->item}};
    }
    return true;
}

void pressPicture(CanvasState &state, Point point)
{
    selectAnnotation(state, std::nullopt);
    if (!state.selectedTool && state.background && state.background->isPanelOpen) {
        const Rect content = backgroundScene(state).layout.contentRect;
        state.interaction = {InteractionState::MovingPicture{point, content.origin()}};
    }
    if (!state.selectedTool)
        return;
    const Point imagePoint = clampedImagePoint(state, point);
    if (state.selectedTool == AnnotationTool::text) {
        beginNewText(state, imagePoint);
    } else if (state.selectedTool == AnnotationTool::number) {
        appendNumberAnnotation(state, imagePoint);
    } else {
        state.draft = newDraft(*state.selectedTool, state.style, imagePoint);
        state.interaction = {InteractionState::Drawing{imagePoint}};
    }
}

void dragAnnotations(CanvasState &state, Point point)
{
    // A copy: the step changes the state that holds the gesture.
    const InteractionState gesture = state.interaction;
    std::visit(DragStep{state, point, clampedImagePoint(state, point)}, gesture.value);
}

void releaseAnnotations(CanvasState &state)
{
    const InteractionState gesture = std::exchange(state.interaction, {});
    std::visit(EndOfGesture{state}, gesture.value);
}

}
