#include "Media/GifColors.h"

#include <libimagequant.h>
#include <omp.h>

#include <algorithm>
#include <array>
#include <limits>
#include <memory>

namespace duzedi {

namespace {

constexpr int speed = 5; // of 1 to 10: higher ones are hardly faster, and visibly worse

template <auto Release>
struct Releaser {
    template <typename T>
    void operator()(T *object) const
    {
        Release(object);
    }
};
using Attributes = std::unique_ptr<liq_attr, Releaser<liq_attr_destroy>>;
using Histogram = std::unique_ptr<liq_histogram, Releaser<liq_histogram_destroy>>;
using Result = std::unique_ptr<liq_result, Releaser<liq_result_destroy>>;

}

GifPalette paletteFor(const GifColors &colors)
{
    if (colors.colors.size() <= gifPaletteLimit)
        return colors.colors;
    omp_set_max_active_levels(0); // the pictures are spread over the processors, not the parts of one
    const Attributes attributes(liq_attr_create());
    liq_set_speed(attributes.get(), speed);
    liq_set_max_colors(attributes.get(), gifPaletteLimit);
    std::vector<liq_histogram_entry> entries(colors.colors.size());
    for (std::size_t i = 0; i < entries.size(); ++i) {
        const QRgb color = colors.colors[i];
        const auto part = [](int value) { return static_cast<unsigned char>(value); };
        entries[i] = {{part(qRed(color)), part(qGreen(color)), part(qBlue(color)), 255}, colors.counts[i]};
    }
    const Histogram histogram(liq_histogram_create(attributes.get()));
    liq_histogram_add_colors(histogram.get(), attributes.get(), entries.data(), static_cast<int>(entries.size()), 0);
    liq_result *made = nullptr;
    if (liq_histogram_quantize(histogram.get(), attributes.get(), &made) != LIQ_OK)
        return {colors.colors.begin(), colors.colors.begin() + gifPaletteLimit};
    const Result result(made);
    const liq_palette *palette = liq_get_palette(made);
    GifPalette found;
    std::transform(palette->entries, palette->entries + palette->count, std::back_inserter(found),
                   [](const liq_color &color) { return qRgb(color.r, color.g, color.b); });
    return found;
}

GifColorMatch match(const GifColors &colors, const GifPalette &palette)
{
    GifColorMatch result;
    result.places.resize(colors.colors.size());
    if (palette == colors.colors) {
        for (std::size_t i = 0; i < palette.size(); ++i)
            result.places[i] = static_cast<std::uint8_t>(i);
        return result;
    }
    // Each part for itself and always 256 of them, so that the compiler compares many at a time.
    constexpr int farAway = 9999;
    std::array<int, 256> red, green, blue;
    for (auto *part : {&red, &green, &blue})
        part->fill(farAway);
    for (std::size_t i = 0; i < palette.size(); ++i) {
        red[i] = qRed(palette[i]);
        green[i] = qGreen(palette[i]);
        blue[i] = qBlue(palette[i]);
    }
    double sum = 0;
    double pixels = 0;
    std::array<int, 256> distance;
    for (std::size_t i = 0; i < colors.colors.size(); ++i) {
        const int r = qRed(colors.colors[i]), g = qGreen(colors.colors[i]), b = qBlue(colors.colors[i]);
        for (std::size_t k = 0; k < 256; ++k) { // eyes see green best, blue worst
            const int x = red[k] - r, y = green[k] - g, z = blue[k] - b;
            distance[k] = 2 * x * x + 4 * y * y + z * z;
        }
        const auto nearest = std::min_element(distance.begin(), distance.end());
        result.places[i] = static_cast<std::uint8_t>(nearest - distance.begin());
        sum += static_cast<double>(*nearest) * colors.counts[i];
        pixels += colors.counts[i];
    }
    result.error = pixels > 0 ? sum / (7 * pixels) : 0;
    return result;
}

}
