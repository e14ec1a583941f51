#pragma once

#include "Glass/RuzidizoGlassTheme.h"
#include "Memory/VisualMemoryItem.h"

#include <QImage>
#include <QMargins>
#include <QPixmap>

namespace duzedi {

/// One item among the library's cards, without what the pointer brings up.
struct VisualMemoryGridCard {
    static constexpr double cornerRadius = 24;
    static constexpr QMargins shadowMargins{12, 6, 12, 18};

    RuzidizoGlassTheme theme;
    VisualMemoryItem item;
    bool isSelected = false;

    /// The whole card with room for its shadow, ready to be laid on the screen. Nothing for a picture that isn't read
    /// yet, a null one for an item that has none.
    [[nodiscard]] QPixmap drawn(QSize size, const std::optional<QImage> &picture, double scale) const;
};

}
