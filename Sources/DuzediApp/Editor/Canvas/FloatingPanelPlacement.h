#pragma once

#include "Geometry/Rect.h"

#include <span>

namespace duzedi {

/// A panel that accompanies the screenshot: beside it where there is room, else over it, and clear of the bars.
struct FloatingPanelPlacement {
    Rect canvas;
    Rect selection;
    Size panel;
    std::span<const Rect> bars; // empty ones don't count
};

[[nodiscard]] Rect floatingPanelFrame(const FloatingPanelPlacement &placement);

}
