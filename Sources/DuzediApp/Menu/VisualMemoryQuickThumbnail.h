#pragma once

#include "Memory/VisualMemoryItem.h"

#include <QImage>

class QPainter;
class QRectF;
class QWidget;

namespace duzedi {

/// The small picture at the beginning of a row of the menu: a copied text as text, everything else as its image.
struct VisualMemoryQuickThumbnail {
    VisualMemoryItem item;

    /// In the colours of `widget`.
    void paint(QPainter &painter, const QRectF &rect, const QImage &image, const QWidget &widget) const;
    /// A copied text as one paragraph.
    [[nodiscard]] QString previewText() const;
};

}
