#pragma once

#include "Geometry/Rect.h"

#include <QImage>

#include <optional>

namespace duzedi::SnapshotImageCropper {

/// Cuts a selection out of the picture of a whole screen. Both rectangles are global. Nothing comes back when the
/// selection reaches beyond the picture or is a pixel wide or high.
[[nodiscard]] std::optional<QImage> crop(const QImage &screenImage, const Rect &screenFrame, const Rect &selection);

}
