#pragma once

#include "Glass/RuzidizoGlassTheme.h"

#include <QRectF>

class QPainter;

namespace duzedi {

struct GlassButtonState {
    bool selected = false;
    bool pressed = false;
    bool hovered = false;
    bool enabled = true;

    bool operator==(const GlassButtonState &) const = default;
};

/// The tile behind the icon of a toolbar button: raised under the pointer, sunk when pressed or selected.
struct GlassTile {
    static constexpr double cornerRadius = 8;

    QColor fill = Qt::transparent;
    QColor border = Qt::transparent;
    double borderWidth = 0;
    QColor shadow = Qt::transparent;
    double shadowRadius = 0;
    double shadowYOffset = 0;
    bool litFromInside = false; // shaded like a hollow under its upper edge
    double opacity = 1; // of the whole button

    void paint(QPainter &painter, const QRectF &rect, const RuzidizoGlassTheme &theme) const;
};

/// Floating toolbars and bars.
[[nodiscard]] GlassTile glassIconTile(const RuzidizoGlassTheme &theme, const GlassButtonState &state);

/// The classic toolbars; `outlined` is their older look with the selection's colours.
[[nodiscard]] GlassTile glassToolbarTile(const RuzidizoGlassTheme &theme, const GlassButtonState &state, bool outlined);
/// Whether a hidden setting asks for that older look.
[[nodiscard]] bool prefersOutlinedToolbars();

}
