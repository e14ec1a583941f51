#include "Selection/MagnifierVisualTheme.h"

namespace duzedi {

namespace {

QColor gray(double white, double alpha)
{
    return QColor::fromRgbF(float(white), float(white), float(white), float(alpha));
}

}

const MagnifierVisualTheme &MagnifierVisualTheme::of(ColorScheme scheme)
{
    static const MagnifierVisualTheme light{
        .surface = gray(0.985, 0.97),
        .border = gray(0, 0.13),
        .innerHighlight = gray(1, 0.88),
        .primaryText = gray(0, 0.86),
        .secondaryText = gray(0, 0.52),
        .keyCapFill = gray(0, 0.055),
        .keyCapBorder = gray(0, 0.11),
        .shadow = gray(0, 0.22),
        .crosshairHalo = gray(1, 0.92),
    };
    static const MagnifierVisualTheme dark{
        .surface = gray(0.07, 0.97),
        .border = gray(1, 0.2),
        .innerHighlight = gray(1, 0.1),
        .primaryText = gray(1, 0.94),
        .secondaryText = gray(1, 0.58),
        .keyCapFill = gray(1, 0.09),
        .keyCapBorder = gray(1, 0.15),
        .shadow = gray(0, 0.38),
        .crosshairHalo = gray(0, 0.78),
    };
    return scheme == ColorScheme::dark ? dark : light;
}

}
