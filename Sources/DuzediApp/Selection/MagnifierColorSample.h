#pragma once

#include "Values/TextEnum.h"

#include <QColor>

namespace duzedi {

DUZEDI_TEXT_ENUM(MagnifierColorFormat, hex, rgb)

/// The colour of one pixel, each component from 0 to 255.
struct MagnifierColorSample {
    int red = 0;
    int green = 0;
    int blue = 0;

    [[nodiscard]] QColor color() const { return {red, green, blue}; }
    [[nodiscard]] QString hexString() const; // "#0CC807"
    [[nodiscard]] QString rgbString() const; // "RGB(12, 200, 7)"
    /// For narrow places: "#0CC807" or "12 200 7".
    [[nodiscard]] QString compactFormattedValue(MagnifierColorFormat format) const;

    bool operator==(const MagnifierColorSample &) const = default;
};

}
