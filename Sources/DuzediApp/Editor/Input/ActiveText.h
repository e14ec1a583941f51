#pragma once

#include "Editor/Canvas/CanvasState.h"

#include <functional>

/// The text that is typed right on the picture. What was typed stays where it is seen, whatever becomes of the box
/// around it.
namespace duzedi {

/// The lower left of the first line comes to `origin`, in pixels of the image.
void beginNewText(CanvasState &state, Point origin);
/// Takes an annotation out of the list to type in it.
void beginEditingText(CanvasState &state, QUuid id);
/// Changes the text or its style, and keeps its upper left corner in place.
void changeActiveText(CanvasState &state, const std::function<void(ActiveTextEdit &)> &change);
/// What an input method is still putting together becomes a part of the text, and the input method forgets it.
void endComposition(CanvasState &state);
/// Ends typing and puts the text among the annotations. An empty text goes away.
void commitActiveText(CanvasState &state);

/// A view point in the upright box of the typed text, whose lower left is the origin.
[[nodiscard]] Point pointInActiveText(const CanvasState &state, Point viewPoint);

/// The narrowest and the widest box that a text can be given, in pixels of the image.
inline constexpr double minimumTextWidth = 30;
[[nodiscard]] double maximumTextWidth(const CanvasState &state);
/// The text in a box of another width, with its upper left corner where it was.
[[nodiscard]] TextAnnotation textWithWidth(const CanvasState &state, TextAnnotation text, double width);

}
