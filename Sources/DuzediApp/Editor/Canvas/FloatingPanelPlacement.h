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

/// Where the editor's bars may stand.
struct RoomForBars {
    Rect toolbar;
    Rect others;

    bool operator==(const RoomForBars &) const = default;
};

/// The edge of the container that is kept for the toolbar where it has no room elsewhere.
constexpr double toolbarStripHeight = 64;
[[nodiscard]] Rect aboveToolbarStrip(const Rect &container);
/// The larger part of a container that a panel leaves beside it.
[[nodiscard]] Rect roomBeside(const Rect &panel, const Rect &container);
/// Beside a panel, or for a wide toolbar on a small screen, below it.
[[nodiscard]] RoomForBars roomForBars(const Rect &panel, const Rect &container, double toolbarWidth);

}
