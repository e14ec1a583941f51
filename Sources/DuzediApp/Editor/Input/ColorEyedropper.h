#pragma once

#include "Editor/Canvas/CanvasState.h"

/// Picking a colour from what the canvas shows. Points are view points.
namespace duzedi {

/// Returns whether there is a picture to pick from.
bool startEyedropper(CanvasState &state, BackgroundEyedropperScope scope, ColorEyedropperTarget target);
void moveEyedropper(CanvasState &state, Point point);
/// Ends the session with the colour under the pointer. It goes on where there is none.
std::optional<QColor> pickColor(CanvasState &state, Point point);

}
