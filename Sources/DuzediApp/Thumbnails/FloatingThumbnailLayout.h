#pragma once

#include "Geometry/Rect.h"
#include "Preferences/BehaviourChoices.h"

#include <vector>

namespace duzedi {

/// Where the cards of one screen lie: in a column that starts in the corner. A full column is followed by another one
/// further inside.
struct FloatingThumbnailLayout {
    Rect visibleFrame; // of the screen
    FloatingThumbnailPosition position = FloatingThumbnailPosition::bottomRight;
    double margin = 18;
    double spacing = 12;

    /// The first card lies in the corner.
    [[nodiscard]] std::vector<Rect> frames(const std::vector<Size> &cards) const;
    /// As `frames`; when a card would lie on the occupied part, the column starts beside it.
    [[nodiscard]] std::vector<Rect> framesBeside(const Rect &occupied, const std::vector<Size> &cards) const;

private:
    [[nodiscard]] bool isOnTheLeft() const;
};

}
