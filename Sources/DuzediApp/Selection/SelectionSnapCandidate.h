#pragma once

#include "Selection/SelectionCaptureSource.h"

#include "Geometry/Rect.h"

namespace duzedi {

/// A ready-made selection: a window, or a rectangle found in the picture of the screen.
struct SelectionSnapCandidate {
    Rect rect; // of the covered screen, in whole points
    SelectionCaptureSource source;

    bool operator==(const SelectionSnapCandidate &) const = default;
};

}
