#pragma once

#include <QFont>

namespace duzedi {

/// The interface font of the desktop at a height in points of the screen's layout, so that text fits the sizes
/// around it whatever the desktop's text resolution is.
[[nodiscard]] QFont glassFont(double size, QFont::Weight weight = QFont::Normal);
[[nodiscard]] QFont glassMonospacedFont(double size, QFont::Weight weight = QFont::Normal);

}
