#include "Menu/PopoverPlacement.h"

#include <algorithm>

namespace duzedi {

namespace {

constexpr double gap = 2;
constexpr double screenMargin = 8;

}

Rect popoverFrame(const Rect &anchor, Size size, const std::optional<Rect> &visibleFrame)
{
    Rect frame{anchor.midX() - size.width / 2, anchor.minY() - gap - size.height, size.width, size.height};
    if (!visibleFrame)
        return frame;
    const double minX = visibleFrame->minX() + screenMargin;
    const double maxX = visibleFrame->maxX() - screenMargin - size.width;
    if (minX <= maxX)
        frame.x = std::clamp(frame.x, minX, maxX);
    const double minY = visibleFrame->minY() + screenMargin;
    const double maxY = visibleFrame->maxY() - screenMargin - size.height;
    frame.y = std::max(minY, std::min(frame.y, maxY));

    // A panel at the bottom that windows may cover would vanish behind its own menu.
    if (frame.intersects(anchor) && anchor.maxY() + gap <= maxY)
        frame.y = anchor.maxY() + gap;
    return frame;
}

Rect panelCorner(const Rect &screen, const Rect &visibleFrame)
{
    const bool isAtTop = visibleFrame.maxY() < screen.maxY();
    const bool isAtBottom = visibleFrame.minY() > screen.minY();
    const bool isAtLeft = visibleFrame.minX() > screen.minX();
    const bool isAtRight = visibleFrame.maxX() < screen.maxX();
    const bool isLow = !isAtTop && (isAtBottom || isAtLeft || isAtRight);
    const bool isOnTheLeft = isLow && !isAtBottom && !isAtRight;
    return {isOnTheLeft ? visibleFrame.minX() : visibleFrame.maxX() - 1,
            isLow ? visibleFrame.minY() : visibleFrame.maxY() - 1, 1, 1};
}

}
