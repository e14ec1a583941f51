#pragma once

#include <QColor>

namespace duzedi::RuzidizoPalette {

/// The one accent colour of selections: outlines, handles, chosen buttons.
inline const QColor selectionBlue{0, 92, 218};

}
