#include "Glass/RuzidizoTagPalette.h"

namespace duzedi::RuzidizoTagPalette {

namespace {

QColor rgba(int red, int green, int blue, double alpha)
{
    QColor color(red, green, blue);
    color.setAlphaF(static_cast<float>(alpha));
    return color;
}

QColor choose(ColorScheme scheme, const QColor &light, const QColor &dark)
{
    return scheme == ColorScheme::dark ? dark : light;
}

}

QColor autoFill(ColorScheme scheme)
{
    return choose(scheme, rgba(219, 234, 254, 1), rgba(59, 130, 246, 0.32));
}

QColor autoStroke(ColorScheme scheme)
{
    return choose(scheme, rgba(96, 165, 250, 0.62), rgba(147, 197, 253, 0.6));
}

QColor autoText(ColorScheme scheme)
{
    return choose(scheme, rgba(37, 99, 235, 1), rgba(255, 255, 255, 0.94));
}

QColor manualFill(ColorScheme scheme)
{
    return choose(scheme, rgba(204, 250, 254, 1), rgba(14, 165, 233, 0.3));
}

QColor manualStroke(ColorScheme scheme)
{
    return choose(scheme, rgba(34, 211, 238, 0.58), rgba(125, 211, 252, 0.58));
}

QColor manualText(ColorScheme scheme)
{
    return choose(scheme, rgba(21, 94, 117, 1), rgba(255, 255, 255, 0.94));
}

}
