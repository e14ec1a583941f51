#pragma once

#include "Editor/Model/BackgroundEyedropperSession.h"

class QPainter;

namespace duzedi {

/// The loupe beside the pointer while a colour is picked, all in view points.
struct EyedropperMagnifier {
    Size viewSize;
    double pixelScale = 1;

    [[nodiscard]] Rect frame(Point pointer) const;
    /// Paints it on a painter whose y grows downwards. Nothing before the pointer was seen.
    void paint(QPainter &painter, const BackgroundEyedropperSession &session) const;
};

/// The pixels around the pointer that are magnified; a null image where there are none.
[[nodiscard]] QImage magnifiedPixels(const BackgroundEyedropperSession &session, Point pointer, double pixelScale);

}
