#pragma once

#include "Glass/ColorScheme.h"

#include <QColor>

namespace duzedi {

/// The colours of the whole program, each named by its use.
struct RuzidizoGlassTheme {
    ColorScheme colorScheme = ColorScheme::light;
    QColor windowBackgroundTop;
    QColor windowBackgroundBottom;
    QColor windowGlow;
    QColor surfaceFill;
    QColor elevatedSurfaceFill;
    QColor controlFill;
    QColor controlHighlight; // under the pointer
    QColor controlPressedFill;
    QColor selectedFill;
    QColor selectedStroke;
    QColor primaryText;
    QColor secondaryText;
    QColor tertiaryText;
    QColor hairline; // thin borders
    QColor separator; // dividers
    QColor shadow;
    QColor autoTagFill;
    QColor autoTagStroke;
    QColor autoTagText;
    QColor manualTagFill;
    QColor manualTagStroke;
    QColor manualTagText;
    QColor hoverOverlayFill; // over an item under the pointer
    QColor searchFieldFill;
    QColor searchFieldStroke;
    QColor imageWellFill; // behind images

    [[nodiscard]] bool isDark() const { return colorScheme == ColorScheme::dark; }
    bool operator==(const RuzidizoGlassTheme &) const = default;
};

}
