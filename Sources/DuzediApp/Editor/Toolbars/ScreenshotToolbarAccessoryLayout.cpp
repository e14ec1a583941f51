#include "Editor/Toolbars/ScreenshotToolbarAccessoryLayout.h"

#include <algorithm>

namespace duzedi::ScreenshotToolbarAccessoryLayout {

namespace {

constexpr double gap = 8;
constexpr double primaryWeight = 1'000'000;

std::vector<Rect> candidates(const Accessory &accessory, const Rect &others)
{
    const auto [width, height] = accessory.contentSize;
    const std::optional<Rect> &anchor = accessory.parallelAnchor;
    const Rect above{accessory.preferredX, others.maxY() + gap, width, height};
    const Rect below{accessory.preferredX, others.minY() - gap - height, width, height};
    const bool aboveFirst = anchor.value_or(others).midY() > accessory.primaryFrame.midY();

    std::vector<Rect> places{aboveFirst ? above : below};
    if (anchor) {
        places.push_back({anchor->maxX() + gap, anchor->minY(), width, height});
        places.push_back({anchor->minX() - gap - width, anchor->minY(), width, height});
    }
    places.push_back(aboveFirst ? below : above);
    for (Rect &place : places)
        place = place.movedInside(accessory.bounds);
    return places;
}

}

Rect frame(const Accessory &accessory)
{
    Rect others;
    for (const Rect &occupied : accessory.occupiedFrames)
        others = others.united(occupied);
    if (others.isEmpty())
        others = accessory.primaryFrame;

    const std::vector<Rect> places = candidates(accessory, others);
    const auto isFree = [&](const Rect &place) {
        return accessory.bounds.contains(place)
            && std::none_of(accessory.occupiedFrames.begin(), accessory.occupiedFrames.end(),
                            [&](const Rect &occupied) { return place.intersects(occupied); });
    };
    const auto isClear = [&](const Rect &place) { return isFree(place) && !place.intersects(accessory.picture); };
    if (const auto clear = std::find_if(places.begin(), places.end(), isClear); clear != places.end())
        return *clear;
    if (const auto free = std::find_if(places.begin(), places.end(), isFree); free != places.end())
        return *free;

    const auto covered = [&](const Rect &place) {
        double area = primaryWeight * place.intersection(accessory.primaryFrame).area();
        for (const Rect &occupied : accessory.occupiedFrames)
            area += place.intersection(occupied).area();
        return area;
    };
    return *std::min_element(places.begin(), places.end(),
                             [&](const Rect &a, const Rect &b) { return covered(a) < covered(b); });
}

}
