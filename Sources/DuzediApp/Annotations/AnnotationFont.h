#pragma once

#include <QFont>

namespace duzedi {

/// Annotations are set in this size and scaled from it: without hinting a text has the same proportions at every
/// size, on every screen and in every file.
inline constexpr int annotationFontPixels = 100;

[[nodiscard]] QFont annotationFont(QFont::Weight weight);

}
