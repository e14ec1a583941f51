#pragma once

#include "Glass/SoftShadow.h"

#include <QImage>

namespace duzedi {

/// What a window casts on the desktop, in the pixels of a picture with `scale` pixels a point.
[[nodiscard]] SoftShadow windowShadow(double scale);

/// The picture of a window with that shadow around it.
[[nodiscard]] QImage withSoftShadow(const QImage &window);

}
