#pragma once

#include <QImage>
#include <QSize>

namespace duzedi {

struct FloatingThumbnailItem;

/// A capture as its card shows it.
struct FloatingThumbnailPicture {
    QSize area; // of the card's picture field, in points
    QImage image; // at most as large; null when the file holds no picture that can be read

    /// Reads the item's file when it has no image at hand. From any thread.
    static FloatingThumbnailPicture of(const FloatingThumbnailItem &item, double devicePixelRatio);
};

}
