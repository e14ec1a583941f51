#include "Editor/Toolbars/ScreenshotToolbarDragRegionLayout.h"

#include <algorithm>

namespace duzedi::ScreenshotToolbarDragRegionLayout {

Frames frames(const Rect &toolbar, double thickness)
{
    const double band = std::min(thickness, toolbar.height / 2);
    const double side = std::min(thickness, toolbar.width / 2);
    return {.top = {toolbar.x, toolbar.maxY() - band, toolbar.width, band},
            .bottom = {toolbar.x, toolbar.y, toolbar.width, band},
            .left = {toolbar.x, toolbar.y, side, toolbar.height},
            .right = {toolbar.maxX() - side, toolbar.y, side, toolbar.height}};
}

}
