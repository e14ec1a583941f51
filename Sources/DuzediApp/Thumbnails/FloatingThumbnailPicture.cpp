#include "Thumbnails/FloatingThumbnailPicture.h"

#include "Media/FilePicture.h"
#include "Thumbnails/FloatingThumbnailItem.h"

#include <algorithm>
#include <cmath>

namespace duzedi {

namespace {

constexpr int width = 208;
constexpr int smallestHeight = 118; // leaves room for the buttons
constexpr int largestHeight = 168;
/// A long page or a narrow strip shows its beginning, large enough to be told from others.
constexpr double smallestFilledShare = 0.4;

QSize beginningOf(QSize picture)
{
    constexpr double narrowest = smallestFilledShare * width / largestHeight;
    constexpr double widest = width / (smallestFilledShare * smallestHeight);
    return {std::min(picture.width(), static_cast<int>(std::ceil(picture.height() * widest))),
            std::min(picture.height(), static_cast<int>(std::ceil(picture.width() / narrowest)))};
}

}

FloatingThumbnailPicture FloatingThumbnailPicture::of(const FloatingThumbnailItem &item, double devicePixelRatio)
{
    const QImage whole = item.image.isNull() ? filePicture(item.url.toLocalFile()) : item.image;
    if (whole.isNull())
        return {{width, smallestHeight}, {}};

    const QSize part = beginningOf(whole.size());
    // A picture smaller than the field keeps its size.
    const double shownWidth = std::min(part.width() / devicePixelRatio, static_cast<double>(width));
    const double shownHeight = shownWidth * part.height() / part.width();
    const QSize area(width, std::clamp(static_cast<int>(std::round(shownHeight)), smallestHeight, largestHeight));

    const QSize room = (QSizeF(area) * devicePixelRatio).toSize();
    QImage image = part == whole.size() ? whole : whole.copy({{}, part});
    if (part.boundedTo(room) != part)
        image = image.scaled(part.scaled(room, Qt::KeepAspectRatio).expandedTo({1, 1}), Qt::IgnoreAspectRatio,
                             Qt::SmoothTransformation);
    image.setDevicePixelRatio(devicePixelRatio);
    return {area, image};
}

}
