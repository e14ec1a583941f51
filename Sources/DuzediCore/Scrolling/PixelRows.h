#pragma once

#include <cstddef>
#include <cstdint>

namespace duzedi {

/// The pixels of somebody else's picture, 32 bits each with blue in the lowest byte, from the top row to the bottom.
struct PixelRows {
    const std::uint32_t *first = nullptr;
    int width = 0;
    int height = 0;
    std::ptrdiff_t stride = 0; // pixels from one row to the next

    [[nodiscard]] const std::uint32_t *row(int y) const { return first + y * stride; }
};

}
