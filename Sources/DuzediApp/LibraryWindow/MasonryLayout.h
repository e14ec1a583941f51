#pragma once

#include <QtGlobal>

#include <vector>

namespace duzedi {

/// Cards of one width in columns; each goes to the column that is shortest by then.
struct VisualMemoryMasonryLayout {
    double availableWidth = 0;
    double preferredColumnWidth = 210;
    double spacing = 14;

    struct Placement {
        qsizetype index = 0; // of the card
        double x = 0;
        double y = 0;
        double width = 0;
        double height = 0;

        bool operator==(const Placement &) const = default;
    };

    [[nodiscard]] int columnCount() const;
    /// For pictures of these widths by height, in their order.
    [[nodiscard]] std::vector<Placement> placements(const std::vector<double> &aspectRatios) const;
    [[nodiscard]] double contentHeight(const std::vector<Placement> &placements) const;
};

}
