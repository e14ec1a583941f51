#pragma once

#include "Geometry/UpwardSpace.h"

#include <QImage>

namespace duzedi {

/// The pixels of an image with the origin at its lower left.
[[nodiscard]] inline UpwardSpace imageSpace(const QImage &image)
{
    return {static_cast<double>(image.height())};
}

[[nodiscard]] inline Size pixelSize(const QImage &image)
{
    return sizeOf(image.size());
}

}
