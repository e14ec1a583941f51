#pragma once

#include <QImage>
#include <QRect>

#include <vector>

namespace duzedi {

/// Finds upright rectangles in a picture of a screen: panels, cards, pictures, fields.
/// In pixels of the image, the clearest first. Takes a while: not for the main thread.
[[nodiscard]] std::vector<QRect> detectRectangles(const QImage &image);

}
