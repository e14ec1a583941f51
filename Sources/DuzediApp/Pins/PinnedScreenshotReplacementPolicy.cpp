#include "Pins/PinnedScreenshotReplacementPolicy.h"

#include <algorithm>

namespace duzedi::PinnedScreenshotReplacementPolicy {

namespace {

/// As large as it can be in the box.
Size fitted(Size box, Size image)
{
    if (image.height <= 0) {
        const double side = box.isEmpty() ? 200 : std::min(box.width, box.height);
        return {side, side};
    }
    if (box.isEmpty())
        box = {320, 200};
    const double shape = image.width / image.height;
    if (shape <= 0)
        return box;
    if (shape >= box.width / box.height)
        return {box.width, box.width / shape};
    return {box.height * shape, box.height};
}

/// At most 80 percent of the screen, never larger than before.
Size limited(Size size, const Rect &visibleFrame)
{
    constexpr double largestShare = 0.8;
    const double factor = std::min(
        {1.0, largestShare * visibleFrame.width / size.width, largestShare * visibleFrame.height / size.height});
    return {size.width * factor, size.height * factor};
}

}

Rect frame(const Rect &currentFrame, Size imageSize, const Rect &visibleFrame)
{
    const Size size = limited(fitted(currentFrame.size(), imageSize), visibleFrame);
    const Point origin{std::min(std::max(currentFrame.x, visibleFrame.minX()), visibleFrame.maxX() - size.width),
                       std::min(std::max(currentFrame.y, visibleFrame.minY()), visibleFrame.maxY() - size.height)};
    return Rect::at(origin, size).integral();
}

}
