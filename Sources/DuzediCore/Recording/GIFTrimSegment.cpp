#include "Recording/GIFTrimSegment.h"

#include <algorithm>

namespace duzedi {

std::vector<GIFTrimSegment> normalizedSegments(const std::vector<GIFTrimSegment> &segments, double duration)
{
    constexpr double shortest = 0.01;
    std::vector<GIFTrimSegment> result;
    for (const GIFTrimSegment &segment : segments) {
        const double upper = std::max(duration, 0.0);
        const auto [start, end] = std::minmax(
            {std::clamp(segment.start, 0.0, upper), std::clamp(segment.end, 0.0, upper)}); // copies: no references
        if (end - start > shortest)
            result.push_back({segment.id, start, end});
    }
    std::stable_sort(result.begin(), result.end(),
                     [](const GIFTrimSegment &a, const GIFTrimSegment &b) { return a.start < b.start; });
    return result;
}

}
