#pragma once

#include "Geometry/Rect.h"

#include <optional>
#include <vector>

namespace duzedi::ScreenshotToolbarAccessoryLayout {

/// A further bar or panel that needs a place near the primary toolbar.
struct Accessory {
    Size contentSize;
    Rect bounds; // that it must stay in
    Rect primaryFrame; // of the primary toolbar
    std::vector<Rect> occupiedFrames; // of all bars that it must not cover
    std::optional<Rect> parallelAnchor; // a bar beside which it may stand
    double preferredX = 0; // of its left edge, above or below the others
    Rect picture; // that it covers only where there is no other free place
};

/// Below the other bars or above them, on the side where the anchor already is; else beside the anchor;
/// else where it covers least, and the primary toolbar last of all.
[[nodiscard]] Rect frame(const Accessory &accessory);

}
