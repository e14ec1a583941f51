#include "Scrolling/LongshotComposer.h"

#include <algorithm>

#include <sys/mman.h>
#include <unistd.h>

namespace duzedi {

namespace {

/// Asks for memory at once that is filled next. Page by page, on first use, it can take longer than all the rest; where
/// the kernel doesn't know this wish, that's how it comes.
void fetchMemory(std::uintptr_t from, std::uintptr_t to)
{
    const std::uintptr_t page = std::uintptr_t(::sysconf(_SC_PAGESIZE));
    from = (from + page - 1) / page * page;
    to = to / page * page;
    if (from < to)
        ::madvise(reinterpret_cast<void *>(from), to - from, MADV_POPULATE_WRITE);
}

}

bool LongshotComposer::begin(const PixelRows &frame)
{
    m_width = frame.width;
    m_height = 0;
    return join(frame, 0, 0);
}

bool LongshotComposer::join(const PixelRows &frame, int top, int seam, RowRange kept)
{
    const int from = std::min(top + seam, m_height);
    if (!resize(top + frame.height))
        return false;
    for (int y = from; y < m_height; ++y) {
        if (y - top < kept.from || y - top >= kept.to)
            std::copy_n(frame.row(y - top), m_width, m_pixels.get() + std::ptrdiff_t(y) * m_width);
    }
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
    const auto start = reinterpret_cast<std::uintptr_t>(grown);
    fetchMemory(start + std::size_t(m_height) * std::size_t(m_width) * sizeof(std::uint32_t), start + bytes);
    m_height = height;
    return true;
}

}
