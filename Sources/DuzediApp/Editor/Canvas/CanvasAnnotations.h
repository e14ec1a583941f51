#pragma once

#include "Editor/Canvas/CanvasState.h"

/// The list of annotations, what is selected in it, and the steps that can be taken back.
namespace duzedi {

[[nodiscard]] std::optional<std::size_t> indexOfAnnotation(const CanvasState &state, QUuid id);
[[nodiscard]] const AnnotationItem *annotationWithID(const CanvasState &state, QUuid id);
[[nodiscard]] const AnnotationItem *selectedAnnotation(const CanvasState &state);

/// The selected annotation when it is of this kind.
template <typename Kind>
[[nodiscard]] const Kind *selectedAnnotationAs(const CanvasState &state)
{
    const AnnotationItem *item = selectedAnnotation(state);
    return item ? item->as<Kind>() : nullptr;
}

/// Selects an annotation, whose style becomes the current one, or none.
void selectAnnotation(CanvasState &state, std::optional<QUuid> id);
/// Puts it on top, selects it and can be taken back.
void appendAnnotation(CanvasState &state, AnnotationItem item);
/// Replaces the annotation with the id of `item` and selects it. Nothing to take back is recorded: a gesture does
/// that once, at its end.
void updateAnnotation(CanvasState &state, AnnotationItem item);
/// Records the change of an annotation from `before` to what it is now, if it looks different.
void recordReplacement(CanvasState &state, const AnnotationItem &before);
void deleteSelectedAnnotation(CanvasState &state);
void appendNumberAnnotation(CanvasState &state, Point center);

/// Takes the last step back. A text being typed has to be finished before.
void undoLastCommand(CanvasState &state);

}
