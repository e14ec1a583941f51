#pragma once

#include "Editor/Model/Annotation.h"

/// An annotation that is being dragged out. Points are pixels of the image.
namespace duzedi {

/// Nothing for the tools that need no drag.
[[nodiscard]] std::optional<AnnotationItem> newDraft(AnnotationTool tool, const AnnotationStyle &style, Point point);
void drawDraftTo(AnnotationItem &draft, Point origin, Point pointer);
/// Gives it its last shape, and tells whether it is large enough to be kept.
[[nodiscard]] bool finishDraft(AnnotationItem &draft);

}
