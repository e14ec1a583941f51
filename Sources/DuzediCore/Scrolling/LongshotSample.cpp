#include "Scrolling/LongshotSample.h"

#include <algorithm>
#include <numeric>

namespace duzedi {

LongshotSample::LongshotSample(const PixelRows &frame)
    : rows(std::size_t(frame.height))
{
    for (int y = 0; y < frame.height; ++y) {
        const std::uint32_t *pixels = frame.row(y);
        for (int column = 0; column < columns; ++column) {
            const int from = frame.width * column / columns;
            const int to = std::max(frame.width * (column + 1) / columns, from + 1);
            std::uint32_t sum = 0;
            for (int x = from; x < to; ++x) {
                const std::uint32_t pixel = pixels[std::min(x, frame.width - 1)];
                sum += (pixel & 0xff) + (pixel >> 16 & 0xff) + 2 * (pixel >> 8 & 0xff);
            }
            rows[std::size_t(y)][std::size_t(column)] = std::uint8_t(sum / (4 * std::uint32_t(to - from)));
        }
    }
}

std::int64_t difference(const LongshotSample::Row *a, const LongshotSample::Row *b, int rows)
{
    // In bytes, of which a processor adds up many at once, for as many rows as can't overflow.
    constexpr std::uint8_t limit = 16;
    constexpr int rowsAtOnce = 255 / limit;
    std::int64_t total = 0;
    while (rows > 0) {
        LongshotSample::Row sums{};
        for (int row = std::min(rows, rowsAtOnce); row > 0; --row, --rows, ++a, ++b) {
            for (std::size_t column = 0; column < sums.size(); ++column) {
                const std::uint8_t high = std::max((*a)[column], (*b)[column]);
                const std::uint8_t low = std::min((*a)[column], (*b)[column]);
                sums[column] = std::uint8_t(sums[column] + std::min<std::uint8_t>(std::uint8_t(high - low), limit));
            }
        }
        total = std::accumulate(sums.begin(), sums.end(), total);
    }
    return total;
}

}
