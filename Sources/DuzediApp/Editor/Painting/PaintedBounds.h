#pragma once

#include "Editor/Model/Annotation.h"
#include "Editor/Painting/PaintStyle.h"

namespace duzedi {

/// What a painted annotation may touch, halo and soft edges included, in pixels of the image.
[[nodiscard]] Rect paintedBounds(const AnnotationItem &item, const PaintStyle &style);

}
