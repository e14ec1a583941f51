#include "Recording/GIFFrameTiming.h"

#include <algorithm>
#include <cmath>

namespace duzedi {

namespace {

constexpr long mostSlots = 320;

int delayFor(int fps)
{
    return std::max(2, static_cast<int>(std::lround(100.0 / std::max(fps, 1))));
}

long slotCount(double duration, int fps)
{
    return std::lround(duration / (delayFor(fps) / 100.0));
}

/// The last frame that was there by then, else the first.
std::size_t frameAt(const std::vector<double> &timestamps, double time)
{
    const auto next = std::upper_bound(timestamps.begin(), timestamps.end(), time);
    return next == timestamps.begin() ? 0 : static_cast<std::size_t>(next - timestamps.begin()) - 1;
}

}

int GIFPerformancePolicy::effectiveExportFPS(int requestedFPS, double duration)
{
    int fps = std::max(requestedFPS, 1);
    while (duration > 0 && fps > 1 && slotCount(duration, fps) > mostSlots)
        --fps;
    return fps;
}

GIFPerformancePolicy::PixelSize GIFPerformancePolicy::constrainedPixelSize(int width, int height, int maxPixelDimension)
{
    width = std::max(width, 1);
    height = std::max(height, 1);
    const double scale = static_cast<double>(std::max(maxPixelDimension, 1)) / std::max(width, height);
    if (scale >= 1)
        return {width, height};
    const auto scaled = [scale](int side) { return std::max(1, static_cast<int>(std::lround(side * scale))); };
    return {scaled(width), scaled(height)};
}

GIFFrameTiming GIFFrameTiming::forExport(const std::vector<double> &timestamps, int fps, double duration,
                                         const std::vector<GIFTrimSegment> &segments)
{
    if (timestamps.empty())
        return {};
    std::vector<GIFTrimSegment> shown = normalizedSegments(segments, duration);
    if (shown.empty())
        shown = {{.start = 0, .end = duration}};
    double length = 0;
    for (const GIFTrimSegment &segment : shown)
        length += segment.end - segment.start;
    // What is cut from a long recording plays as smoothly as a short one.
    const int rate = GIFPerformancePolicy::effectiveExportFPS(fps, length);

    GIFFrameTiming timing{.delay = delayFor(rate), .slots = {}};
    const long count = slotCount(duration, rate);
    for (const GIFTrimSegment &segment : shown) {
        for (long slot = 0; slot < count; ++slot) {
            const double time = timing.delay * static_cast<double>(slot) / 100;
            if (time >= segment.start && time <= segment.end)
                timing.slots.push_back({frameAt(timestamps, time), time});
        }
    }
    if (timing.slots.empty()) // shorter than a slot: the picture that was there
        timing.slots = {{frameAt(timestamps, shown.front().start), shown.front().start}};
    return timing;
}

}
