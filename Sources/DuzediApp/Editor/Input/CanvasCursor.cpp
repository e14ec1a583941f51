#include "Editor/Input/CanvasCursor.h"

#include "Editor/Canvas/CanvasAnnotations.h"
#include "Editor/Canvas/CanvasHits.h"
#include "Editor/Canvas/TextPlace.h"

namespace duzedi {

namespace {

Qt::CursorShape chromeCursor(TextChromeHit hit, bool isTyped, bool isDragged)
{
    switch (hit) {
    case TextChromeHit::content:
        return isTyped ? Qt::IBeamCursor : Qt::OpenHandCursor;
    case TextChromeHit::border:
        return isDragged ? Qt::ClosedHandCursor : Qt::OpenHandCursor;
    case TextChromeHit::resizeHandle:
        return Qt::SizeHorCursor;
    case TextChromeHit::deleteButton:
    case TextChromeHit::rotateHandle:
        break;
    }
    return Qt::ArrowCursor;
}

std::optional<Qt::CursorShape> textCursor(const CanvasState &state, Point point)
{
    const auto *selected = selectedAnnotationAs<TextAnnotation>(state);
    if (!state.activeText && !selected)
        return std::nullopt;
    const TextAnnotation text = state.activeText ? state.activeText->shownItem() : *selected;
    const auto hit = hitTarget(textChromeInView(state, text), point);
    if (!hit)
        return std::nullopt;
    const bool isDragged = std::holds_alternative<InteractionState::Dragging>(state.interaction.value);
    return chromeCursor(*hit, state.activeText.has_value(), isDragged);
}

}

Qt::CursorShape canvasCursor(const CanvasState &state, Point viewPoint)
{
    if (const auto cursor = textCursor(state, viewPoint))
        return *cursor;
    if (selectionHandleHit(state, viewPoint) || selectedHandleHit(state, viewPoint))
        return Qt::CrossCursor;
    if (!state.displayedImageRect.contains(viewPoint))
        return Qt::ArrowCursor;
    if (state.phase == EditorPhase::adjustingSelection)
        return state.selectedTool ? Qt::CrossCursor : Qt::OpenHandCursor;
    if (!state.selectedTool && state.background && state.background->isPanelOpen) {
        const bool isMoved = std::holds_alternative<InteractionState::MovingPicture>(state.interaction.value);
        return isMoved ? Qt::ClosedHandCursor : Qt::OpenHandCursor;
    }
    return state.selectedTool == AnnotationTool::text ? Qt::IBeamCursor : Qt::ArrowCursor;
}

}
