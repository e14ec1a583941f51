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
    TextLimits text;
    double pictureScale = 1; // pixels of the image a point: letters are as many times larger, and harder to hide

    // So that small things can be seen on a screen that shows the image reduced; in painter units.
    double minimumLineWidth = 0;
    double minimumDiameter = 0;

    bool enhancesColors = false;
    // Of the enhanced look:
    bool fillsHaveGradients = false;
    bool wholeArrowsHaveRims = true;

    bool keepsBrushOpacity = false;
};

}
