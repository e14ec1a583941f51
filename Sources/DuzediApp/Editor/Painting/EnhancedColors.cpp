#include "Editor/Painting/EnhancedColors.h"

#include "Glass/ColorSafety.h"

#include <algorithm>

namespace duzedi {

QColor annotationHaloColor(const QColor &color)
{
    constexpr double share = 0.58;
    const double alpha = std::clamp(safeRGBAComponents(color).alpha * share, 0.0, share);
    return QColor::fromRgbF(1, 1, 1, static_cast<float>(alpha));
}

QColor annotationDepthColor(const QColor &color)
{
    constexpr double share = 0.42;
    const RGBAComponents rgba = safeRGBAComponents(color);
    const auto darker = [](double component) {
        return static_cast<float>(std::clamp(component * (1 - share), 0.0, 1.0));
    };
    return QColor::fromRgbF(darker(rgba.red), darker(rgba.green), darker(rgba.blue),
                            static_cast<float>(std::clamp(rgba.alpha * share, 0.0, share)));
}

}
