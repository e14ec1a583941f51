#pragma once

#include "Glass/RuzidizoGlassTheme.h"
#include "Glass/SoftShadow.h"

#include <QRectF>

class QPainter;

namespace duzedi {

/// A filled shape with a border of one point and a shadow below it.
struct GlassBox {
    double cornerRadius = 0;
    QColor fill = Qt::transparent;
    QColor stroke = Qt::transparent;
    SoftShadow shadow;
    QColor glint = Qt::transparent; // light that falls on the upper edge

    /// The part inside `rect`; the shadow belongs to what lies behind.
    void paintSurface(QPainter &painter, const QRectF &rect) const;
    void paint(QPainter &painter, const QRectF &rect) const;
};

/// Behind a group of controls in a window.
[[nodiscard]] GlassBox glassControlGroup(const RuzidizoGlassTheme &theme, double cornerRadius);
/// Behind a text field for searching.
[[nodiscard]] GlassBox glassSearchField(const RuzidizoGlassTheme &theme, double cornerRadius);
/// One of several choices side by side. Empty while it is neither chosen nor pressed.
[[nodiscard]] GlassBox glassSegment(const RuzidizoGlassTheme &theme, double cornerRadius, bool selected, bool pressed);

}
