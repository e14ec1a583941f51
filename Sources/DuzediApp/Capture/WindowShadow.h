#pragma once

#include <QImage>

namespace duzedi {

/// The picture of a window on a transparent margin, with a shadow around it.
[[nodiscard]] QImage withSoftShadow(const QImage &window);

}
