#include "Imaging/SnapshotImageCropper.h"

#include "Screen/ImageSpace.h"

#include <algorithm>

namespace duzedi::SnapshotImageCropper {

std::optional<QImage> crop(const QImage &screenImage, const Rect &screenFrame, const Rect &selection)
{
    const Size size = pixelSize(screenImage);
    const double scaleX = size.width / std::max(screenFrame.width, 1.0);
    const double scaleY = size.height / std::max(screenFrame.height, 1.0);
    const Rect part =
        Rect{(selection.minX() - screenFrame.minX()) * scaleX, (selection.minY() - screenFrame.minY()) * scaleY,
             selection.width * scaleX, selection.height * scaleY}
            .integral();
    if (part.width <= 1 || part.height <= 1 || !Rect{0, 0, size.width, size.height}.contains(part))
        return std::nullopt;
    return screenImage.copy(imageSpace(screenImage).down(part).toRect());
}

}
