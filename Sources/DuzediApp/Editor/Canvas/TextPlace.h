#pragma once

#include "Editor/Canvas/CanvasState.h"
#include "Editor/Model/TextChromeGeometry.h"
#include "Editor/Text/AnnotationText.h"

/// Where texts lie on the canvas. Points are pixels of the image.
namespace duzedi {

/// What bounds the texts of this picture, at the size in which it is shown.
[[nodiscard]] TextLimits textLimits(const CanvasState &state);
/// The frame of a text, in view points.
[[nodiscard]] TextChromeGeometry textChromeInView(const CanvasState &state, const TextAnnotation &text);

/// The origin of the text if it is moved into the image as far as it fits: what runs out of the picture would be lost
/// in the file.
[[nodiscard]] Point originInsideImage(const CanvasState &state, const TextAnnotation &text);

/// The origin that leaves the upper left corner where it was seen before the text changed. A text that lay in the
/// image stays in it, and the state remembers from where it was moved for that.
[[nodiscard]] Point originAfterChange(CanvasState &state, const TextAnnotation &before, const TextAnnotation &after);

}
