#pragma once

#include "Editor/Canvas/CanvasState.h"

#include <Qt>

namespace duzedi {

/// The pointer's shape at a place of the canvas, which tells what a press would do there.
[[nodiscard]] Qt::CursorShape canvasCursor(const CanvasState &state, Point viewPoint);

}
