#pragma once

#include "Geometry/Rect.h"
#include "Selection/MagnifierColorSample.h"

#include <QImage>

#include <optional>

namespace duzedi {

/// The middle of the pixel under the pointer, which points at its upper left corner.
[[nodiscard]] inline Point middleOfPixel(Point pointer, double pixelScale)
{
    return {pointer.x + 0.5 / pixelScale, pointer.y - 0.5 / pixelScale};
}

enum class BackgroundEyedropperScope { screenshot, screen };

/// A colour being picked from an image that the canvas shows.
struct BackgroundEyedropperSession {
    BackgroundEyedropperScope scope = BackgroundEyedropperScope::screenshot;
    QImage sampledImage;
    Rect sampleFrameInView; // where that image lies
    Point currentPointInView;
    std::optional<MagnifierColorSample> currentSample;
};

}
