#pragma once

#include "Geometry/Rect.h"

namespace duzedi {

/// The frame around a text that is selected or typed, in the space of its content rectangle.
struct TextChromeGeometry {
    Rect contentRect;
    Rect borderRect;
    Rect deleteRect;
    Rect resizeHandleRect;
    Rect rotateHandleRect;
    Point rotationCenter;
    double rotation = 0;

    bool operator==(const TextChromeGeometry &) const = default;
};

}
