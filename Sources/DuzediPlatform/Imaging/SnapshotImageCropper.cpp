#include "Imaging/SnapshotImageCropper.h"

#include "Geometry/UpwardSpace.h"

#include <algorithm>

namespace duzedi::SnapshotImageCropper {

std::optional<QRect> pixels(QSize screenImage, const Rect &screenFrame, const Rect &selection)
{
    const Rect whole = Rect::at({}, sizeOf(screenImage));
    const double scaleX = whole.width / std::max(screenFrame.width, 1.0);
    const double scaleY = whole.height / std::max(screenFrame.height, 1.0);
    constexpr double rounding = 1e-6; // on scaled screens an edge may miss its pixel by this
    const Rect part =
        Rect{(selection.minX() - screenFrame.minX()) * scaleX, (selection.minY() - screenFrame.minY()) * scaleY,
             selection.width * scaleX, selection.height * scaleY}
            .insetBy(rounding, rounding)
            .integral();
    // A screen whose size in points was rounded may end within the last pixel.
    if (!whole.insetBy(-1, -1).contains(part))
        return std::nullopt;
    const Rect inside = part.intersection(whole);
    if (inside.width <= 1 || inside.height <= 1)
        return std::nullopt;
    return UpwardSpace{whole.height}.down(inside).toRect();
}

std::optional<QImage> crop(const QImage &screenImage, const Rect &screenFrame, const Rect &selection)
{
    const auto part = pixels(screenImage.size(), screenFrame, selection);
    if (!part)
        return std::nullopt;
    return screenImage.copy(*part);
}

}
