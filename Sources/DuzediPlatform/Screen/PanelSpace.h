#pragma once

#include <QRect>

namespace duzedi {

/// What panels leave of a screen, both in pixels of the X root window. Known to at most a second ago, so that it can be
/// asked for with every move of the pointer. Main thread only.
[[nodiscard]] QRect withoutPanels(const QRect &screen);

}
