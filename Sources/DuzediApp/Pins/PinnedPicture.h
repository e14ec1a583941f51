#pragma once

#include <QColor>
#include <QImage>

namespace duzedi {

/// A picture as a pin shows it: with round corners and a thin edge, in device pixels.
struct PinnedPicture {
    QImage image;
    QSize pixels;
    double cornerRadius = 0; // in pixels, like the edge
    double edgeWidth = 1;
    QColor background; // shines through where the image is transparent
    QColor edge;

    [[nodiscard]] QImage render() const;
    bool operator==(const PinnedPicture &) const = default;
};

}
