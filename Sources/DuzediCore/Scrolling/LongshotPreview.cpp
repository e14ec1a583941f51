#include "Scrolling/LongshotPreview.h"

#include <algorithm>

namespace duzedi {

namespace {

std::uint32_t mean(const PixelRows &picture, int left, int top, int side)
{
    const int bottom = std::min(top + side, picture.height);
    std::uint32_t red = 0;
    std::uint32_t green = 0;
    std::uint32_t blue = 0;
    for (int y = top; y < bottom; ++y) {
        const std::uint32_t *row = picture.row(y) + left;
        for (int x = 0; x < side; ++x) {
            red += row[x] >> 16 & 0xff;
            green += row[x] >> 8 & 0xff;
            blue += row[x] & 0xff;
        }
    }
    const auto count = static_cast<std::uint32_t>(side * (bottom - top));
    return 0xff000000u | red / count << 16 | green / count << 8 | blue / count;
}

}

void LongshotPreview::update(const PixelRows &picture, int from)
{
    const int side = std::max(picture.width / m_wantedWidth, 1);
    m_width = picture.width / side;
    const int height = (picture.height + side - 1) / side;
    m_pixels.resize(std::size_t(m_width) * std::size_t(height));
    for (int y = from / side; y < height; ++y) {
        for (int x = 0; x < m_width; ++x)
            m_pixels[std::size_t(y) * std::size_t(m_width) + std::size_t(x)] = mean(picture, x * side, y * side, side);
    }
}

PixelRows LongshotPreview::rows() const
{
    return {m_pixels.data(), m_width, m_width ? int(m_pixels.size()) / m_width : 0, m_width};
}

}
