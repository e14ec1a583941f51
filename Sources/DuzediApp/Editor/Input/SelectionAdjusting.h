#pragma once

#include "Editor/Canvas/CanvasState.h"

/// Moving and resizing the captured rectangle. At every step the image below it is cut anew from the screen, so what
/// is saved is what is seen; and annotations stay on the things that they mark. Points are view points.
namespace duzedi {

/// Takes a handle, or the whole rectangle while no tool is selected. Returns whether something was grabbed.
bool pressSelectionHandle(CanvasState &state, Point point);
bool pressSelection(CanvasState &state, Point point);
void dragSelection(CanvasState &state, Point point);
void releaseSelection(CanvasState &state);

/// Captures another part of the screen.
void captureRect(CanvasState &state, const Rect &rect);
/// Takes the image of the captured part from the picture of the screen. It is empty where there is none.
void cutBaseImage(CanvasState &state);
/// The rectangle in whole points, within a view of this size.
[[nodiscard]] Rect normalizedSelectionRect(const Rect &rect, Size viewSize);

}
