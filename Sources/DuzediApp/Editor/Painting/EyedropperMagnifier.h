#pragma once

#include "Editor/Model/BackgroundEyedropperSession.h"

class QPainter;

namespace duzedi {

/// The loupe beside the pointer while a colour is picked, all in view points.
struct EyedropperMagnifier {
    Size viewSize;
    double pixelScale = 1;

    [[nodiscard]] Rect frame(Point pointer) const;
    /// Paints it on a painter whose y grows downwards.
    void paint(QPainter &painter, const BackgroundEyedropperSession &session) const;
};

}
