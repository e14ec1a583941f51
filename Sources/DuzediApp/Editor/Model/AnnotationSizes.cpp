#include "Editor/Model/AnnotationSizes.h"

#include "Geometry/Rect.h"

#include <algorithm>
#include <cmath>

namespace duzedi {

double nearestTextFontSize(double size)
{
    return *std::min_element(supportedTextFontSizes.begin(), supportedTextFontSizes.end(),
                             [size](double a, double b) { return std::abs(a - size) < std::abs(b - size); });
}

double validStrokeWidth(double width)
{
    return std::clamp(roundAway(width), 1.0, 20.0);
}

}
