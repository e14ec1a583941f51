#pragma once

#include "Scrolling/PixelRows.h"

#include <vector>

namespace duzedi {

/// A growing picture, reduced to about a given width. Only what has changed is reduced anew.
class LongshotPreview {
public:
    explicit LongshotPreview(int width)
        : m_wantedWidth(width)
    {
    }

    /// Takes over the picture from row `from` on.
    void update(const PixelRows &picture, int from);
    [[nodiscard]] PixelRows rows() const;

private:
    int m_wantedWidth;
    int m_width = 0;
    std::vector<std::uint32_t> m_pixels;
};

}
