#pragma once

#include "Geometry/Rect.h"

#include <QImage>

#include <optional>

namespace duzedi::SnapshotImageCropper {

/// The pixels under a selection in the picture of a whole screen, counted from its upper left. Both rectangles are in
/// one space, the global one for instance. Nothing comes back when the selection reaches beyond the picture or is a
/// pixel wide or high.
[[nodiscard]] std::optional<QRect> pixels(QSize screenImage, const Rect &screenFrame, const Rect &selection);
/// Cuts these pixels out.
[[nodiscard]] std::optional<QImage> crop(const QImage &screenImage, const Rect &screenFrame, const Rect &selection);

}
