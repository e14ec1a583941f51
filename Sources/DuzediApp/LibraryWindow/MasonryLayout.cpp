#include "LibraryWindow/MasonryLayout.h"

#include <algorithm>

namespace duzedi {

namespace {

constexpr double smallestRatio = 0.1;
constexpr double lowestCard = 110;
constexpr double highestCard = 440;

}

int VisualMemoryMasonryLayout::columnCount() const
{
    if (!(availableWidth > 0))
        return 1;
    return std::max(1, static_cast<int>((availableWidth + spacing) / std::max(preferredColumnWidth + spacing, 1.0)));
}

std::vector<VisualMemoryMasonryLayout::Placement>
VisualMemoryMasonryLayout::placements(const std::vector<double> &aspectRatios) const
{
    const int count = columnCount();
    const double width = std::max((availableWidth - spacing * (count - 1)) / count, 1.0);
    std::vector<double> columns(static_cast<size_t>(count), 0.0); // their heights

    std::vector<Placement> placements;
    placements.reserve(aspectRatios.size());
    for (const double ratio : aspectRatios) {
        const auto column = std::min_element(columns.begin(), columns.end());
        const double usableRatio = ratio >= smallestRatio ? ratio : smallestRatio; // also when it is no number
        const double height = std::clamp(width / usableRatio, lowestCard, highestCard);
        placements.push_back({static_cast<qsizetype>(placements.size()),
                              (width + spacing) * static_cast<double>(column - columns.begin()), *column, width,
                              height});
        *column += height + spacing;
    }
    return placements;
}

double VisualMemoryMasonryLayout::contentHeight(const std::vector<Placement> &placements) const
{
    double bottom = 0;
    for (const Placement &placement : placements)
        bottom = std::max(bottom, placement.y + placement.height);
    return std::max(bottom + spacing, 0.0);
}

}
