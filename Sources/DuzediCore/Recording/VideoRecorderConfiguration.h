#pragma once

#include "Geometry/Rect.h"
#include "Recording/RecordingOptions.h"

#include <optional>

namespace duzedi {

/// How a region becomes a movie.
struct VideoRecorderConfiguration {
    int pixelWidth = 2; // even, as the movies' format wants it
    int pixelHeight = 2;
    int framesPerSecond = 30;
    bool isMOV = false;

    /// Reduced where the region is too large for the quality, in the same shape. None for a GIF.
    [[nodiscard]] static std::optional<VideoRecorderConfiguration> make(Size sourceSize, RecordingQuality quality,
                                                                        RecordingOutputFormat format);
    bool operator==(const VideoRecorderConfiguration &) const = default;
};

}
