#include "Recording/VideoRecorderConfiguration.h"

#include <algorithm>
#include <cmath>

namespace duzedi {

namespace {

struct Preset {
    int framesPerSecond;
    Size largest;
};

Preset presetOf(RecordingQuality quality)
{
    switch (quality) {
    case RecordingQuality::low:
        return {15, {1280, 720}};
    case RecordingQuality::medium:
        return {30, {1920, 1080}};
    case RecordingQuality::high:
        return {60, {2560, 1440}};
    }
    return {30, {1920, 1080}};
}

int evenPixelDimension(double length)
{
    return std::max(static_cast<int>(std::lround(length)), 2) & ~1;
}

}

std::optional<VideoRecorderConfiguration> VideoRecorderConfiguration::make(Size sourceSize, RecordingQuality quality,
                                                                           RecordingOutputFormat format)
{
    if (format == RecordingOutputFormat::gif)
        return std::nullopt;
    const double width = std::max(1.0, sourceSize.width);
    const double height = std::max(1.0, sourceSize.height);
    const Preset preset = presetOf(quality);
    const double scale = std::min({1.0, preset.largest.width / width, preset.largest.height / height});
    return VideoRecorderConfiguration{.pixelWidth = evenPixelDimension(width * scale),
                                      .pixelHeight = evenPixelDimension(height * scale),
                                      .framesPerSecond = preset.framesPerSecond,
                                      .isMOV = format == RecordingOutputFormat::mov};
}

}
