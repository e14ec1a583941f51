#pragma once

#include "Selection/MagnifierColorSample.h"

#include <QImage>

#include <optional>

namespace duzedi::MagnifierColorSampler {

/// The colour of a pixel, its row counted from the top; nothing outside the image.
[[nodiscard]] inline std::optional<MagnifierColorSample> sampleColor(const QImage &image, int x, int y)
{
    if (!image.valid(x, y))
        return std::nullopt;
    const QRgb pixel = image.pixel(x, y);
    return MagnifierColorSample{qRed(pixel), qGreen(pixel), qBlue(pixel)};
}

}
