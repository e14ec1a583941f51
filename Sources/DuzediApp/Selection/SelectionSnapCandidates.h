#pragma once

#include "Selection/SelectionSnapCandidate.h"

#include <optional>
#include <vector>

namespace duzedi {

/// What the pointer can snap to on one screen, the best first in each list.
struct SelectionSnapCandidates {
    std::vector<SelectionSnapCandidate> windows; // front to back
    std::vector<SelectionSnapCandidate> rectangles;

    /// The innermost rectangle around the point, else the frontmost window there,
    /// unless that fills the screen anyway.
    [[nodiscard]] std::optional<SelectionSnapCandidate> at(Point point, const Rect &screenBounds) const;
};

}
