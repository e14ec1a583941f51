#pragma once

#include <QImage>

namespace duzedi {

// Each returns a null image when there is no memory for the result. Pixels have 8 bits of opacity alone, or 32 bits.

/// Soft by a Gaussian of this many pixels. Beyond an edge everything looks like the edge, so no rim appears there.
[[nodiscard]] QImage blurredImage(const QImage &image, double sigma);
/// A good deal smaller without dropping any detail that can still be seen, or larger.
[[nodiscard]] QImage resizedImage(const QImage &image, QSize size);
/// Every colour lighter or darker by `amount`, 1 being white on black.
[[nodiscard]] QImage brightenedImage(const QImage &opaqueImage, double amount);

}
