#include "Selection/SelectionSnapCandidates.h"

#include <algorithm>
#include <tuple>

namespace duzedi {

namespace {

constexpr double screenFillingShare = 0.92;
constexpr double windowFillingShare = 0.85; // what a title bar leaves

bool fills(const Rect &rect, const Rect &whole, double share)
{
    return rect.intersection(whole).area() >= share * whole.area();
}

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
    const auto window = std::find_if(windows.begin(), windows.end(),
                                     [&](const auto &candidate) { return candidate.rect.contains(point); });
    const bool offersWindow = window != windows.end() && !fills(window->rect, screenBounds, screenFillingShare);
    // The outline of a window, or of all that is in it, stands for the window.
    if (innermost && !(offersWindow && fills(innermost->rect, window->rect, windowFillingShare)))
        return *innermost;
    return offersWindow ? std::optional(*window) : std::nullopt;
}

}
