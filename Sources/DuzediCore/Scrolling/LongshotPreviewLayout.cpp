#include "Scrolling/LongshotPreviewLayout.h"

#include <algorithm>
#include <array>

namespace duzedi::LongshotPreviewLayout {

std::optional<Rect> frame(const Rect &selection, const Rect &bounds, Size contentSize, const Rect &avoiding)
{
    constexpr double gap = 12;
    const auto [width, height] = contentSize;
    const Rect centered = Rect::centeredAt(selection.center(), contentSize).movedInside(bounds);
    const std::array places{Rect{selection.maxX() + gap, centered.y, width, height},
                            Rect{selection.minX() - gap - width, centered.y, width, height},
                            Rect{centered.x, selection.minY() - gap - height, width, height},
                            Rect{centered.x, selection.maxY() + gap, width, height}};
    const auto found = std::find_if(places.begin(), places.end(), [&](const Rect &place) {
        return bounds.contains(place) && !place.intersects(selection) && !place.intersects(avoiding);
    });
    return found == places.end() ? std::nullopt : std::optional(*found);
}

}
