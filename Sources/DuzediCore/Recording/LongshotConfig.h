#pragma once

#include "Values/TextEnum.h"

#include <cstdint>

namespace duzedi {

DUZEDI_TEXT_ENUM(LongshotSpeed, slow, normal, fast)

/// Seconds between two frames of a scrolling capture.
[[nodiscard]] double sampleInterval(LongshotSpeed speed);

/// The limits of one scrolling capture.
struct LongshotConfig {
    LongshotSpeed speed = LongshotSpeed::normal;
    std::int64_t maxFrames = 120;
    std::int64_t timeoutSec = 90;
    double minProgressPixels = 24;
    std::int64_t stableBottomFrames = 3; // unchanged frames in a row that mean the end is reached

    bool operator==(const LongshotConfig &) const = default;
};

/// Which bars that stay put while the rest scrolls are left out. Captures leave out both; what is stored stays as it
/// is.
struct LongshotCropOptions {
    bool ignoreTopFixedBar = true;
    bool ignoreBottomFixedBar = true;

    bool operator==(const LongshotCropOptions &) const = default;
};

}
