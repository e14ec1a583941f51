#pragma once

#include "Editor/Canvas/CanvasState.h"

#include <QRegion>

namespace duzedi {

/// What of the canvas looks different once `before` has become `after`, in points from the upper left of the view.
[[nodiscard]] QRegion repaintedRegion(const CanvasState &before, const CanvasState &after);

}
