#include "Glass/ColorSafety.h"

#include <algorithm>

namespace duzedi {

RGBAComponents safeRGBAComponents(const QColor &color)
{
    if (!color.isValid())
        return {};
    // Extended colours keep values outside 0...1, which a conversion would cut off.
    const QColor rgb = color.spec() == QColor::ExtendedRgb ? color : color.toRgb();
    return {rgb.redF(), rgb.greenF(), rgb.blueF(), rgb.alphaF()};
}

QColor withOpacity(QColor color, double opacity)
{
    color.setAlphaF(static_cast<float>(std::clamp(color.alphaF() * opacity, 0.0, 1.0)));
    return color;
}

QColor composedOver(const QColor &top, const QColor &bottom)
{
    const RGBAComponents t = safeRGBAComponents(top);
    const RGBAComponents b = safeRGBAComponents(bottom);
    const double below = b.alpha * (1 - t.alpha);
    const double alpha = t.alpha + below;
    if (alpha <= 0)
        return {0, 0, 0, 0};
    const auto mix = [&](double over, double under) {
        return static_cast<float>(std::clamp((over * t.alpha + under * below) / alpha, 0.0, 1.0));
    };
    return QColor::fromRgbF(mix(t.red, b.red), mix(t.green, b.green), mix(t.blue, b.blue), static_cast<float>(alpha));
}

}
