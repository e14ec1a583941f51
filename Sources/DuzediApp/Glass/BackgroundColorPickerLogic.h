#pragma once

#include <QColor>
#include <QString>

#include <optional>

namespace duzedi {

/// Hue, saturation and brightness, each from 0 to 1. Greys have the hue 0.
struct HSBComponents {
    double hue = 0;
    double saturation = 0;
    double brightness = 0;

    bool operator==(const HSBComponents &) const = default;
};

/// Ways between colours and the forms in which people see and type them.
namespace BackgroundColorPickerLogic {

/// Reads six hexadecimal digits, with or without "#". The colour is opaque.
[[nodiscard]] std::optional<QColor> colorFromHex(const QString &text);
/// "#" and six upper-case digits; the opacity is left out.
[[nodiscard]] QString hexString(const QColor &color);

[[nodiscard]] HSBComponents hsbComponents(const QColor &color);
[[nodiscard]] QColor colorFromHSB(const HSBComponents &components);

}

}
