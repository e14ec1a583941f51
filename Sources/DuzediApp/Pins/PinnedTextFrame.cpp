#include "Pins/PinnedTextFrame.h"

#include <algorithm>

namespace duzedi {

Rect pinnedTextFrame(const Rect &visibleFrame, Point pointer)
{
    constexpr double toPointer = 16;
    constexpr double toEdge = 12;
    const double width = std::min(std::max(visibleFrame.width * 0.28, 320.0), 460.0);
    const double height = std::min(std::max(visibleFrame.height * 0.24, 180.0), 360.0);
    return {
        std::min(std::max(pointer.x + toPointer, visibleFrame.minX() + toEdge), visibleFrame.maxX() - width - toEdge),
        std::min(std::max(pointer.y - height - toPointer, visibleFrame.minY() + toEdge),
                 visibleFrame.maxY() - height - toEdge),
        width, height};
}

}
