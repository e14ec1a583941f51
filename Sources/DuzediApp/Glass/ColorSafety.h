#pragma once

#include <QColor>

namespace duzedi {

/// The components of a colour, each normally from 0 to 1.
struct RGBAComponents {
    double red = 0;
    double green = 0;
    double blue = 0;
    double alpha = 1;

    bool operator==(const RGBAComponents &) const = default;
};

/// The components of any colour; opaque black for one that is not valid.
[[nodiscard]] RGBAComponents safeRGBAComponents(const QColor &color);

/// `color` with its own opacity multiplied by `opacity`.
[[nodiscard]] QColor withOpacity(QColor color, double opacity);
[[nodiscard]] inline QColor clearWhite(double opacity)
{
    return withOpacity(Qt::white, opacity);
}
[[nodiscard]] inline QColor clearBlack(double opacity)
{
    return withOpacity(Qt::black, opacity);
}

/// `top` laid over `bottom`.
[[nodiscard]] QColor composedOver(const QColor &top, const QColor &bottom);

}
