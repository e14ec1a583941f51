#pragma once

#include "Scrolling/PixelRows.h"

#include <cstdlib>
#include <memory>

namespace duzedi {

struct RowRange {
    int from = 0;
    int to = 0; // behind the last one
};

/// The picture that a scrolling capture makes. It grows at its lower end by the rows of each new frame; nothing that is
/// done is copied again.
class LongshotComposer {
public:
    /// False when there isn't memory for it; the picture stays as it was.
    [[nodiscard]] bool begin(const PixelRows &frame);
    /// Continues the picture from the frame's row `seam` on, and drops what it has below, except for the `kept` rows of
    /// the frame. `top` is the row of the picture in which the frame begins.
    [[nodiscard]] bool join(const PixelRows &frame, int top, int seam, RowRange kept = {});
    void cut(int height);

    [[nodiscard]] int height() const { return m_height; }
    /// Valid until the picture grows.
    [[nodiscard]] PixelRows rows() const { return {m_pixels.get(), m_width, m_height, m_width}; }

private:
    [[nodiscard]] bool resize(int height);

    struct Free {
        void operator()(std::uint32_t *pixels) const { std::free(pixels); }
    };
    std::unique_ptr<std::uint32_t, Free> m_pixels;
    int m_width = 0;
    int m_height = 0;
};

}
