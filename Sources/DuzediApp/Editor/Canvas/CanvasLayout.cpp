#include "Editor/Canvas/CanvasLayout.h"

#include "Editor/Toolbars/ScreenshotToolbarAccessoryLayout.h"
#include "Geometry/OverlayAccessoryLayout.h"

#include <algorithm>

namespace duzedi {

namespace {

double keptBetween(double low, double high, double position, double length)
{
    return std::min(std::max(position, low), std::max(low, high - length));
}

Rect toolbarFrame(const CanvasBars &bars)
{
    const Size size = bars.sizes.toolbar;
    if (bars.toolbarOrigin)
        return barInside(bars.container, Rect::at(*bars.toolbarOrigin, size));
    const Rect frame = OverlayAccessoryLayout::frame(bars.selection, bars.container, size);
    if (!frame.intersects(bars.selection))
        return frame;
    constexpr double gap = 12;
    const double x =
        keptBetween(bars.container.minX(), bars.container.maxX(), bars.selection.midX() - size.width / 2, size.width);
    const Rect above{x, bars.selection.maxY() + gap, size.width, size.height};
    return bars.container.contains(above) ? above : frame;
}

}

PerBar<Rect> barFrames(const CanvasBars &bars)
{
    PerBar<Rect> frames;
    frames.toolbar = toolbarFrame(bars);
    ScreenshotToolbarAccessoryLayout::Accessory next{.contentSize = {},
                                                     .bounds = bars.container,
                                                     .primaryFrame = frames.toolbar,
                                                     .occupiedFrames = {frames.toolbar},
                                                     .parallelAnchor = {},
                                                     .preferredX = frames.toolbar.x};
    const auto place = [&next](Size size) {
        if (size.isEmpty())
            return Rect{};
        next.contentSize = size;
        const Rect frame = ScreenshotToolbarAccessoryLayout::frame(next);
        next.occupiedFrames.push_back(frame);
        next.parallelAnchor = frame;
        return frame;
    };
    frames.options = place(bars.sizes.options);
    frames.colors = place(bars.sizes.colors);
    if (next.parallelAnchor)
        next.preferredX = next.parallelAnchor->x;
    frames.colorPicker = place(bars.sizes.colorPicker);
    return frames;
}

Rect toolbarContainerRect(const Rect &visibleFrame, const Rect &screenFrame)
{
    constexpr double margin = 24;
    const Rect view = Rect::at({}, screenFrame.size());
    const Rect visible = visibleFrame.offsetBy(-screenFrame.x, -screenFrame.y).intersection(view);
    return (visible.isEmpty() ? view : visible).insetBy(margin, margin);
}

Rect barInside(const Rect &container, Rect bar)
{
    bar.x = keptBetween(container.minX(), container.maxX(), bar.x, bar.width);
    bar.y = keptBetween(container.minY(), container.maxY(), bar.y, bar.height);
    return bar;
}

}
