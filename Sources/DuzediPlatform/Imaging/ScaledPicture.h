#pragma once

#include <QImage>

namespace duzedi {

/// Made smaller with every pixel counted, several times faster than by `QImage`. For RGB32.
[[nodiscard]] QImage reducedTo(QSize size, const QImage &picture);

}
