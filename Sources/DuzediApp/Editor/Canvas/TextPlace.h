#pragma once

#include "Editor/Canvas/CanvasState.h"

/// Where texts lie once their box has another size. Points are pixels of the image.
namespace duzedi {

/// The origin of the text if it is moved into the image as far as it fits: what runs out of the picture would be lost
/// in the file.
[[nodiscard]] Point originInsideImage(const CanvasState &state, const TextAnnotation &text);

/// The origin that leaves the upper left corner where it was seen before the text changed. A text that lay in the
/// image stays in it.
[[nodiscard]] Point originAfterChange(const CanvasState &state, const TextAnnotation &before,
                                      const TextAnnotation &after);

}
