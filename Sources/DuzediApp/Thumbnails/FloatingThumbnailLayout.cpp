#include "Thumbnails/FloatingThumbnailLayout.h"

#include <algorithm>

namespace duzedi {

std::vector<Rect> FloatingThumbnailLayout::frames(const std::vector<Size> &cards) const
{
    using enum FloatingThumbnailPosition;
    const bool fromLeft = isOnTheLeft();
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

std::vector<Rect> FloatingThumbnailLayout::framesBeside(const Rect &occupied, const std::vector<Size> &cards) const
{
    const std::vector<Rect> usual = frames(cards);
    if (std::none_of(usual.begin(), usual.end(), [&](const Rect &card) { return card.intersects(occupied); }))
        return usual;
    FloatingThumbnailLayout beside = *this;
    beside.margin = spacing;
    beside.visibleFrame = visibleFrame.insetBy(0, margin - spacing);
    if (isOnTheLeft())
        beside.visibleFrame.x = occupied.maxX();
    beside.visibleFrame.width = isOnTheLeft() ? visibleFrame.maxX() - occupied.maxX() : occupied.x - visibleFrame.x;
    return beside.frames(cards);
}

bool FloatingThumbnailLayout::isOnTheLeft() const
{
    return position == FloatingThumbnailPosition::topLeft || position == FloatingThumbnailPosition::bottomLeft;
}

}
