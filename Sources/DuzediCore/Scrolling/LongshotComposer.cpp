#include "Scrolling/LongshotComposer.h"

#include <algorithm>

namespace duzedi {

bool LongshotComposer::begin(const PixelRows &frame)
{
    m_width = frame.width;
    m_height = 0;
    return join(frame, 0, 0);
}

bool LongshotComposer::join(const PixelRows &frame, int top, int seam)
{
    const int from = std::min(top + seam, m_height);
    if (!resize(top + frame.height))
        return false;
    for (int y = from; y < m_height; ++y)
        std::copy_n(frame.row(y - top), m_width, m_pixels.get() + std::ptrdiff_t(y) * m_width);
    return true;
}

void LongshotComposer::cut(int height)
{
    m_height = std::min(m_height, height);
}

/// Large blocks are moved by the kernel without copying them.
bool LongshotComposer::resize(int height)
{
    const std::size_t bytes = std::size_t(height) * std::size_t(m_width) * sizeof(std::uint32_t);
    auto *grown = static_cast<std::uint32_t *>(std::realloc(m_pixels.get(), bytes));
    if (!grown)
        return false;
    (void)m_pixels.release();
    m_pixels.reset(grown);
    m_height = height;
    return true;
}

}
