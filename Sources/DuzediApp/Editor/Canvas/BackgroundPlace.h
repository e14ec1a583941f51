#pragma once

#include "Background/BackgroundScene.h"
#include "Background/BackgroundSuggestions.h"
#include "Editor/Canvas/CanvasState.h"

namespace duzedi {

[[nodiscard]] BackgroundSubject backgroundSubject(const CanvasState &state);
/// For a state with a background: what its painters need.
[[nodiscard]] BackgroundScene backgroundScene(const CanvasState &state);

/// After any change of the background: the screenshot stays where it is if all of its canvas then fits on the stage,
/// and is moved and reduced for it otherwise.
void placeBackground(CanvasState &state);
/// Moves the screenshot on its canvas, with its lower left corner to this pixel of it.
void moveOnBackground(CanvasState &state, Point origin);

}
