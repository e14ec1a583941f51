#pragma once

#include "Scrolling/PixelRows.h"

#include <array>
#include <vector>

namespace duzedi {

/// A frame reduced to few columns but with all of its rows, so that its place on the page can be found to the pixel.
struct LongshotSample {
    static constexpr int columns = 64;
    using Row = std::array<std::uint8_t, columns>; // brightness

    std::vector<Row> rows;

    LongshotSample() = default;
    explicit LongshotSample(const PixelRows &frame);

    [[nodiscard]] int height() const { return static_cast<int>(rows.size()); }
    bool operator==(const LongshotSample &) const = default;
};

/// How much rows differ from others, summed up. Each cell counts only up to a limit, so that an animation doesn't drown
/// what many lines of text say.
[[nodiscard]] std::int64_t difference(const LongshotSample::Row *a, const LongshotSample::Row *b, int rows);

}
