#pragma once

#include "Media/GifColors.h"

#include <QImage>

namespace duzedi {

/// What a picture changes on the one before: all that a GIF stores of it.
struct GifChange {
    static constexpr unsigned unchanged = ~0U;

    QRect rect; // around all changed pixels; empty when there are none
    GifColors colors; // of the changed pixels
    std::vector<unsigned> pixels; // of the rectangle, row by row: a colour's number, or `unchanged`
};

/// Both RGB32 and of one size; `before` is null for the first picture.
[[nodiscard]] GifChange changeOf(const QImage &picture, const QImage &before);

}
