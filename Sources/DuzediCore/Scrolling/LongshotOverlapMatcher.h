#pragma once

#include "Scrolling/LongshotFixedBarDetector.h"

#include <optional>

namespace duzedi {

/// How a new frame joins the last accepted one. All lengths are rows, that is pixels of the screen.
struct LongshotOverlapMatch {
    enum class Kind {
        still, // the page hasn't moved
        moved,
        unknown, // no place, or more than one, where the frame would fit
    };

    Kind kind = Kind::unknown;
    int shift = 0; // how far the page has moved up
    int seam = 0; // the first row of the new frame from which on it can continue the last one
    int lowestSeam = 0; // the last such row
    double cost = 1; // 0 for a perfect fit; about 1 where nothing fits
    double nextBestCost = 1; // of any other place
    bool isGuess = false; // more than one place fits equally well, and the expected one was taken
    LongshotFixedBarDetector::Exclusions exclusions;
};

namespace LongshotOverlapMatcher {

/// The largest shift that leaves enough of the last frame to recognise it.
[[nodiscard]] int largestShift(int height);

/// After a larger one, nothing but blank rows would be left to recognise the frame by.
[[nodiscard]] int largestClearShift(const LongshotSample &frame, int topBar);

/// Looks at every place. The expected shift only decides between places that fit equally well.
[[nodiscard]] LongshotOverlapMatch match(const LongshotSample &previous, const LongshotSample &current,
                                         std::optional<double> expectedShift = {});

}

}
