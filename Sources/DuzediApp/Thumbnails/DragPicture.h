#pragma once

#include <QImage>
#include <QPixmap>

#include <vector>

namespace duzedi {

/// What the pointer carries while these are dragged: the first ones, small and laid on one another.
[[nodiscard]] QPixmap dragPicture(const std::vector<QImage> &pictures);

}
