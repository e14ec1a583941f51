#pragma once

#include "Glass/ColorScheme.h"

#include <QColor>

namespace duzedi {

/// The colours of the loupe. It lets hardly anything through: texts below it would mix with its own.
struct MagnifierVisualTheme {
    QColor surface;
    QColor border;
    QColor innerHighlight;
    QColor primaryText;
    QColor secondaryText;
    QColor keyCapFill;
    QColor keyCapBorder;
    QColor shadow;
    QColor crosshairHalo;

    [[nodiscard]] static const MagnifierVisualTheme &of(ColorScheme scheme);
};

}
