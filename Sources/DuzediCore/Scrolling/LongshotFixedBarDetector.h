#pragma once

#include "Scrolling/LongshotSample.h"

namespace duzedi::LongshotFixedBarDetector {

/// What stays where it is while the rest scrolls: headers, footers and side bars.
struct Exclusions {
    int topHeight = 0; // rows
    int bottomHeight = 0;
    int leftWidth = 0; // columns of the samples
    int rightWidth = 0;

    bool operator==(const Exclusions &) const = default;
};

/// Between two samples of the same size. Blank parts at the edges count, too.
[[nodiscard]] Exclusions detect(const LongshotSample &previous, const LongshotSample &current);

}
