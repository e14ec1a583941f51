#pragma once

#include "Editor/Text/AnnotationText.h"
#include "Geometry/Rect.h"

namespace duzedi {

/// How annotations come onto a painter. There is one set of painters: the screen and the file
/// differ in these values only.
struct PaintStyle {
    double scale = 1; // painter units a pixel of the image
    Point origin; // of the image, in the upward space of the painted surface
    double surfaceHeight = 0; // of the painted surface, whose own y grows downwards
    bool enhancesColors = false;
    TextLimits text;
    double minimumLineWidth = 1; // in painter units, 0 in a file
    double minimumDiameter = 14; // likewise
};

}
