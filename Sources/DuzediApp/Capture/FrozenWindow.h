#pragma once

#include <QImage>

namespace duzedi {

/// A window as the frozen screen shows it, but without what can be seen there through its round corners. These are
/// taken from `now`, a picture of the window alone.
[[nodiscard]] QImage frozenWindow(const QImage &frozen, QImage now);

}
