#pragma once

#include <QImage>

namespace duzedi {

/// As if there was nothing around the image, which has 32 bits a pixel. Null when there is no memory for it.
[[nodiscard]] QImage gaussianBlurred(QImage image, double sigma);

}
