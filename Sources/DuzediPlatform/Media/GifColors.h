#pragma once

#include <QRgb>

#include <cstdint>
#include <vector>

namespace duzedi {

/// The colours of a part of a picture, each once.
struct GifColors {
    std::vector<QRgb> colors;
    std::vector<unsigned> counts; // of pixels
};

/// At most 255: one place of a GIF's colour table stays free for "as before".
using GifPalette = std::vector<QRgb>;
inline constexpr std::size_t gifPaletteLimit = 255;

/// The best palette for these colours: themselves where they fit.
[[nodiscard]] GifPalette paletteFor(const GifColors &colors);

/// How colours look with a palette.
struct GifColorMatch {
    std::vector<std::uint8_t> places; // in the palette, for each colour
    double error = 0; // mean squared distance of a pixel
};
[[nodiscard]] GifColorMatch match(const GifColors &colors, const GifPalette &palette);

}
