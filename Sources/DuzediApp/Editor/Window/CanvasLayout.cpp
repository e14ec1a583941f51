#include "Editor/Window/CanvasLayout.h"

#include "Editor/Toolbars/ScreenshotToolbarAccessoryLayout.h"
#include "Geometry/OverlayAccessoryLayout.h"

namespace duzedi {

namespace {

Rect toolbarFrame(const CanvasBars &bars)
{
    const Size size = bars.sizes.toolbar;
    const Rect &room = bars.room.toolbar;
    if (bars.toolbarOrigin)
        return Rect::at(*bars.toolbarOrigin, size).movedInside(room);
    const Rect frame = OverlayAccessoryLayout::frame(bars.selection, room, size).movedInside(room);
    if (!frame.intersects(bars.selection))
        return frame;
    constexpr double gap = 12;
    Rect above{bars.selection.midX() - size.width / 2, bars.selection.maxY() + gap, size.width, size.height};
    above.x = above.movedInside(room).x;
    return room.contains(above) ? above : frame;
}

}

PerBar<Rect> barFrames(const CanvasBars &bars)
{
    PerBar<Rect> frames;
    frames.toolbar = toolbarFrame(bars);
    ScreenshotToolbarAccessoryLayout::Accessory next{.contentSize = {},
                                                     .bounds = bars.room.others,
                                                     .primaryFrame = frames.toolbar,
                                                     .occupiedFrames = {frames.toolbar},
                                                     .parallelAnchor = {},
                                                     .preferredX = frames.toolbar.x,
                                                     .picture = bars.selection};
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

}
