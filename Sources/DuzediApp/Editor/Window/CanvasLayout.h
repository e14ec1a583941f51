#pragma once

#include "Editor/Canvas/FloatingPanelPlacement.h"

#include <optional>

namespace duzedi {

/// One value for each bar around the picture.
template <typename Value>
struct PerBar {
    Value toolbar;
    Value options;
    Value colors;
    Value colorPicker;

    bool operator==(const PerBar &) const = default;
};

struct CanvasBars {
    RoomForBars room;
    Rect selection;
    PerBar<Size> sizes; // empty while hidden
    std::optional<Point> toolbarOrigin; // where the user dragged it
};

/// Where the bars go: the toolbar beside the selection, the others beside the toolbar, none over another.
[[nodiscard]] PerBar<Rect> barFrames(const CanvasBars &bars);

/// The part of a canvas in which the bars may stand: clear of the desktop's panels.
[[nodiscard]] Rect toolbarContainerRect(const Rect &visibleFrame, const Rect &screenFrame);

}
