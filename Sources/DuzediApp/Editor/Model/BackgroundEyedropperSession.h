#pragma once

#include "Geometry/Rect.h"
#include "Selection/MagnifierColorSample.h"

#include <QImage>

#include <optional>

namespace duzedi {

enum class BackgroundEyedropperScope { screenshot, screen };
enum class ColorEyedropperTarget { background, annotation };

/// A colour being picked from an image that the canvas shows.
struct BackgroundEyedropperSession {
    BackgroundEyedropperScope scope = BackgroundEyedropperScope::screenshot;
    ColorEyedropperTarget target = ColorEyedropperTarget::annotation;
    QImage sampledImage;
    Rect sampleFrameInView; // where that image lies
    std::optional<Point> currentPointInView;
    std::optional<MagnifierColorSample> currentSample;
};

}
