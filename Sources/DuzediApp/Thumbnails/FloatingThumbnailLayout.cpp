#include "Thumbnails/FloatingThumbnailLayout.h"

#include <algorithm>

namespace duzedi {

std::vector<Rect> FloatingThumbnailLayout::frames(const std::vector<Size> &cards) const
{
    using enum FloatingThumbnailPosition;
    const bool fromLeft = position == topLeft || position == bottomLeft;
    const bool fromBelow = position == bottomLeft || position == bottomRight;
    const Rect room = visibleFrame.insetBy(margin, margin);

    std::vector<Rect> frames;
    double across = 0; // from the corner's side to the column
    double along = 0; // from the corner's edge to the next card
    double columnWidth = 0;
    for (const Size &card : cards) {
        if (along > 0 && along + card.height > room.height) {
            across += columnWidth + spacing;
            along = 0;
            columnWidth = 0;
        }
        // Where even the last column is full, the others pile up in it.
        const double inward = std::clamp(across, 0.0, std::max(0.0, room.width - card.width));
        frames.push_back(Rect::at({fromLeft ? room.minX() + inward : room.maxX() - inward - card.width,
                                   fromBelow ? room.minY() + along : room.maxY() - along - card.height},
                                  card));
        along += card.height + spacing;
        columnWidth = std::max(columnWidth, card.width);
    }
    return frames;
}

}
