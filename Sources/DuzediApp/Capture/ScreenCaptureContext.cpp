#include "Capture/ScreenCaptureContext.h"

#include "Imaging/SnapshotImageCropper.h"

namespace duzedi {

tl::expected<QRect, ScreenCaptureError> ScreenCaptureContext::crop(const Rect &rect, QSize picture) const
{
    if (rect == screen.frame) // which may have been rounded to less than its pixels
        return QRect(QPoint(), picture);
    if (const auto part = SnapshotImageCropper::pixels(picture, screen.exactFrame(), rect))
        return *part;
    return tl::unexpected(ScreenCaptureError::invalidCrop);
}

}
