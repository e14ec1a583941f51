#include "Editor/Canvas/FloatingPanelPlacement.h"

#include <algorithm>
#include <array>

namespace duzedi {

namespace {

constexpr double margin = 24; // from the canvas's edges
constexpr double selectionGap = 16;
constexpr double barGap = 12;

Rect occupiedByBars(std::span<const Rect> bars)
{
    Rect occupied;
    for (const Rect &bar : bars) {
        if (!bar.isEmpty())
            occupied = occupied.united(bar.insetBy(-barGap, -barGap));
    }
    return occupied;
}

/// Moved above or below the bars if it lies over them and there is room.
Rect clearOf(const Rect &occupied, Rect frame, const Rect &canvas)
{
    if (!frame.intersects(occupied))
        return frame;
    const double above = occupied.maxY() + barGap;
    const double below = occupied.minY() - frame.height - barGap;
    if (above + frame.height <= canvas.height - margin)
        frame.y = above;
    else if (below >= margin)
        frame.y = below;
    return frame;
}

}

Rect floatingPanelFrame(const FloatingPanelPlacement &placement)
{
    const auto &[canvas, selection, panel, bars] = placement;
    const Rect occupied = occupiedByBars(bars);
    const double y =
        std::min(std::max(selection.midY() - panel.height / 2, margin), canvas.height - panel.height - margin);
    const double atEdge = canvas.width - panel.width - margin;
    for (const double x : {selection.maxX() + selectionGap, selection.minX() - panel.width - selectionGap, atEdge}) {
        if (x < margin || x > atEdge)
            continue;
        const Rect frame = clearOf(occupied, Rect::at({x, y}, panel), canvas);
        if (!frame.intersects(occupied))
            return frame;
    }
    return clearOf(occupied, Rect::at({atEdge, y}, panel), canvas);
}

Rect aboveToolbarStrip(const Rect &container)
{
    return {container.x, container.y + toolbarStripHeight, container.width, container.height - toolbarStripHeight};
}

Rect roomBeside(const Rect &panel, const Rect &container)
{
    const double left = panel.minX() - selectionGap - container.minX();
    const double right = container.maxX() - panel.maxX() - selectionGap;
    if (std::max(left, right) <= 0)
        return container;
    const double x = left >= right ? container.minX() : panel.maxX() + selectionGap;
    return {x, container.y, std::max(left, right), container.height};
}

RoomForBars roomForBars(const Rect &panel, const Rect &container, double toolbarWidth)
{
    const Rect beside = roomBeside(panel, container);
    if (beside.width >= toolbarWidth)
        return {beside, beside};
    return {{container.x, container.y, container.width, toolbarStripHeight - barGap}, beside};
}

}
