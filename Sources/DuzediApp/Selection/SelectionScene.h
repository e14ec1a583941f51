#pragma once

#include "Selection/MagnifierColorSample.h"
#include "Selection/SelectionSnapCandidate.h"

#include <optional>

namespace duzedi {

/// What the overlay shows at one moment.
struct SelectionScene {
    Rect selection; // empty for none
    std::optional<SelectionSnapCandidate> offered; // only without a selection
    std::optional<Point> pointer; // while it is over the overlay
    MagnifierColorFormat colorFormat = MagnifierColorFormat::hex;

    bool operator==(const SelectionScene &) const = default;
};

}
