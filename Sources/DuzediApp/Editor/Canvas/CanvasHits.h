#pragma once

#include "Editor/Canvas/CanvasState.h"

#include <vector>

/// What lies under the pointer.
namespace duzedi {

struct AnnotationHit {
    AnnotationItem item;
    std::size_t index = 0;
};

struct AnnotationHandle {
    AnnotationHandlePart part;
    Rect rect; // in view points
};

/// Whether the annotation counts as being under a point of the image.
[[nodiscard]] bool annotationContains(const CanvasState &state, const AnnotationItem &item, Point imagePoint);
/// The topmost annotation there.
[[nodiscard]] std::optional<AnnotationHit> annotationHit(const CanvasState &state, Point imagePoint);

[[nodiscard]] std::vector<AnnotationHandle> selectedAnnotationHandles(const CanvasState &state);
[[nodiscard]] std::optional<AnnotationHandle> selectedHandleHit(const CanvasState &state, Point viewPoint);
/// The handle of the captured rectangle, while it can be adjusted.
[[nodiscard]] std::optional<ResizeCorner> selectionHandleHit(const CanvasState &state, Point viewPoint);

}
