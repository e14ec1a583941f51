#pragma once

#include "Recording/GIFTrimSegment.h"

#include <cstddef>

namespace duzedi {

/// How fast and how large a GIF is. The format counts time in hundredths of a second, so not every rate exists.
namespace GIFPerformancePolicy {

/// The longer an export, the lower its rate: it has at most 320 pictures.
[[nodiscard]] int effectiveExportFPS(int requestedFPS, double duration);

struct PixelSize {
    int width = 1;
    int height = 1;
    bool operator==(const PixelSize &) const = default;
};
/// In the same shape, with a longer side of at most `maxPixelDimension`.
[[nodiscard]] PixelSize constrainedPixelSize(int width, int height, int maxPixelDimension);

}

/// Which captured frame is seen at one moment of an export.
struct GIFExportSlot {
    std::size_t frame = 0;
    double time = 0; // seconds of the recording

    bool operator==(const GIFExportSlot &) const = default;
};

/// What an export shows, each slot for the same time.
struct GIFFrameTiming {
    int delay = 2; // hundredths of a second
    std::vector<GIFExportSlot> slots;

    /// `timestamps` of the captured frames in their order. Only what lies in the segments is shown, all without any.
    [[nodiscard]] static GIFFrameTiming forExport(const std::vector<double> &timestamps, int fps, double duration,
                                                  const std::vector<GIFTrimSegment> &segments = {});
};

}
