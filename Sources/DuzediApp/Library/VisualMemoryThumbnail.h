#pragma once

#include "Glass/RuzidizoGlassTheme.h"
#include "Memory/VisualMemoryItem.h"

#include <QImage>
#include <QRectF>

class QPainter;

namespace duzedi {

/// The one picture of a library item that every view shows: its image, or what stands for it while there is none.
struct VisualMemoryThumbnail {
    RuzidizoGlassTheme theme;
    VisualMemoryItem item;
    bool showsKindBadge = true;

    void paint(QPainter &painter, const QRectF &rect, const QImage &image) const;
};

/// The short name on the badge of items that are no plain pictures; the same in every language.
[[nodiscard]] QString kindBadgeTitle(ExportKind kind);

}
