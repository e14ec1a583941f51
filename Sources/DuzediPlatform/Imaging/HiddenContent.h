#pragma once

#include <QImage>

namespace duzedi {

// Pictures in place of a part of an image that is to be hidden. They are made of the pixels inside the part alone
// and are opaque throughout, also where the image isn't. A null image comes back when there is no memory for one.

[[nodiscard]] QImage blurredPatch(const QImage &image, const QRect &part, double radius);
/// The grid of cells starts at the middle of the part.
[[nodiscard]] QImage mosaicPatch(const QImage &image, const QRect &part, int cellSide);

}
