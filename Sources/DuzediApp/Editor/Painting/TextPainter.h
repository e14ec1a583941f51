#pragma once

#include "Editor/Canvas/CanvasState.h"
#include "Editor/Text/AnnotationText.h"

class QPainter;

namespace duzedi {

// On painters in pixels of the image, with y growing upwards.

void paintText(QPainter &painter, const TextAnnotation &text, const TextLimits &limits);
/// The text being typed, with its selection, the caret and what an input method is composing. `caretWidth` is in
/// pixels of the image.
void paintActiveText(QPainter &painter, const ActiveTextEdit &edit, const TextLimits &limits, double caretWidth);

}
