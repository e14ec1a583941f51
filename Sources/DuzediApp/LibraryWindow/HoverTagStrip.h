#pragma once

#include "Glass/RuzidizoGlassTheme.h"

#include <QRectF>
#include <QStringList>

class QPainter;

namespace duzedi {

/// An item's tags in one line of pills, as many as fit.
struct HoverTagStrip {
    static constexpr int height = 22;

    struct Layout {
        qsizetype tagCount = 0; // that are shown
        double tagWidth = 0; // of each
        bool hasMore = false; // said by a last pill

        bool operator==(const Layout &) const = default;
    };
    [[nodiscard]] static Layout layout(qsizetype tagCount, double width);

    static void paint(QPainter &painter, const QRectF &rect, const QStringList &tags, const RuzidizoGlassTheme &theme);
};

}
