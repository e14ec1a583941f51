#include "Glass/BackgroundColorPickerLogic.h"

#include "Glass/ColorSafety.h"

#include <algorithm>
#include <cmath>

namespace duzedi::BackgroundColorPickerLogic {

namespace {

/// The value of hexadecimal digits after an optional sign.
std::optional<qint64> signedHexValue(QStringView text)
{
    const bool negative = text.startsWith(QLatin1Char('-'));
    if (negative || text.startsWith(QLatin1Char('+')))
        text = text.mid(1);
    qint64 value = 0;
    for (const QChar character : text) {
        const char digit = character.toLatin1();
        if (digit >= '0' && digit <= '9')
            value = value * 16 + (digit - '0');
        else if (digit >= 'A' && digit <= 'F')
            value = value * 16 + (digit - 'A' + 10);
        else if (digit >= 'a' && digit <= 'f')
            value = value * 16 + (digit - 'a' + 10);
        else
            return std::nullopt;
    }
    return negative ? -value : value;
}

int toByte(double component)
{
    return static_cast<int>(std::round(std::clamp(component, 0.0, 1.0) * 255));
}

float unit(double value)
{
    return static_cast<float>(std::clamp(value, 0.0, 1.0));
}

}

std::optional<QColor> colorFromHex(const QString &text)
{
    const QString digits = text.trimmed().remove(QLatin1Char('#'));
    if (digits.size() != 6)
        return std::nullopt;
    const auto value = signedHexValue(digits);
    if (!value)
        return std::nullopt;
    return QColor((*value >> 16) & 0xFF, (*value >> 8) & 0xFF, *value & 0xFF);
}

QString hexString(const QColor &color)
{
    const RGBAComponents rgba = safeRGBAComponents(color);
    return QString::asprintf("#%02X%02X%02X", toByte(rgba.red), toByte(rgba.green), toByte(rgba.blue));
}

HSBComponents hsbComponents(const QColor &color)
{
    const QColor hsv = color.toHsv();
    return {std::max(0.0, double(hsv.hsvHueF())), hsv.hsvSaturationF(), hsv.valueF()};
}

QColor colorFromHSB(const HSBComponents &components)
{
    // Kept as red, green and blue, so that equal colours compare equal.
    return QColor::fromHsvF(unit(components.hue), unit(components.saturation), unit(components.brightness)).toRgb();
}

}
