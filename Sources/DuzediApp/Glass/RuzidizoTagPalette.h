#pragma once

#include "Glass/ColorScheme.h"

#include <QColor>

namespace duzedi::RuzidizoTagPalette {

// Automatic tags are given by the program, manual ones typed by the user.
[[nodiscard]] QColor autoFill(ColorScheme scheme);
[[nodiscard]] QColor autoStroke(ColorScheme scheme);
[[nodiscard]] QColor autoText(ColorScheme scheme);
[[nodiscard]] QColor manualFill(ColorScheme scheme);
[[nodiscard]] QColor manualStroke(ColorScheme scheme);
[[nodiscard]] QColor manualText(ColorScheme scheme);

}
