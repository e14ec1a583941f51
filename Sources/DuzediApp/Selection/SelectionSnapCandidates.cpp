#include "Selection/SelectionSnapCandidates.h"

#include <algorithm>
#include <tuple>

namespace duzedi {

namespace {

constexpr double screenFillingShare = 0.92;
constexpr double windowMargin = 12; // points between a window's border and what lies free in it

bool fillsScreen(const Rect &rect, const Rect &screen)
{
    return rect.intersection(screen).area() >= screenFillingShare * screen.area();
}

/// Cards and pictures lie free in a window. What reaches its border is its text, a list or a side bar, and who clicks
/// there means the window.
bool liesFreeIn(const Rect &window, const Rect &rect)
{
    return window.insetBy(windowMargin, windowMargin).contains(rect);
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
    const bool offersWindow = window != windows.end() && !fillsScreen(window->rect, screenBounds);
    if (innermost && (!offersWindow || liesFreeIn(window->rect, innermost->rect)))
        return *innermost;
    return offersWindow ? std::optional(*window) : std::nullopt;
}

}
