#include "Selection/SelectionSnapCandidates.h"

#include <algorithm>
#include <tuple>

namespace duzedi {

namespace {

constexpr double screenFillingShare = 0.92;

}

std::optional<SelectionSnapCandidate> SelectionSnapCandidates::at(Point point, const Rect &screenBounds) const
{
    const SelectionSnapCandidate *innermost = nullptr;
    const auto rank = [&](const SelectionSnapCandidate &candidate) {
        return std::tuple(candidate.rect.area(), distance(candidate.rect.center(), point));
    };
    for (const SelectionSnapCandidate &candidate : rectangles) {
        if (candidate.rect.contains(point) && (!innermost || rank(candidate) < rank(*innermost)))
            innermost = &candidate;
    }
    if (innermost)
        return *innermost;

    const auto window = std::find_if(windows.begin(), windows.end(),
                                     [&](const auto &candidate) { return candidate.rect.contains(point); });
    if (window == windows.end()
        || window->rect.intersection(screenBounds).area() >= screenFillingShare * screenBounds.area())
        return std::nullopt;
    return *window;
}

}
