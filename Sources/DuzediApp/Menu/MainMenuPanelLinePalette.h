#pragma once

#include "Glass/ColorScheme.h"

#include <QColor>

/// The colours of thin lines in the menu.
namespace duzedi::MainMenuPanelLinePalette {

[[nodiscard]] inline QColor borderLineColor(ColorScheme scheme)
{
    return scheme == ColorScheme::dark ? QColor(255, 255, 255, 20) : QColor(0, 0, 0, 26);
}
[[nodiscard]] inline QColor primaryLineColor(ColorScheme scheme)
{
    return scheme == ColorScheme::dark ? QColor(255, 255, 255, 235) : QColor(0, 0, 0, 184);
}
[[nodiscard]] inline QColor secondaryLineColor(ColorScheme scheme)
{
    return scheme == ColorScheme::dark ? QColor(255, 255, 255, 128) : QColor(0, 0, 0, 97);
}

}
