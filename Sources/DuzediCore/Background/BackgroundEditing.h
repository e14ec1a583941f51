#pragma once

#include "Background/BackgroundComposition.h"

namespace duzedi {

// What a change of a composition means for the rest of it.

/// `next` with the screenshot where it lay on the canvas of `before`, if the user had dragged it there.
[[nodiscard]] BackgroundComposition keepingPlace(BackgroundComposition next, const BackgroundComposition &before,
                                                 Size contentSize);

[[nodiscard]] BackgroundComposition aligned(const BackgroundComposition &composition, CanvasAlignment alignment,
                                            Size contentSize);

}
