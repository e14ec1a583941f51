#pragma once

#include "Editor/Canvas/CanvasState.h"

#include <chrono>

namespace duzedi::ClosingGuard {

/// A click or key that was meant for what was there before the editor must not close it. `elapsed` counts from when
/// the editor came up. A refusal goes to the log, with the `source` of the request.
[[nodiscard]] bool allowsClosingActionFromUserInput(const CanvasState &state, const QString &source,
                                                    std::chrono::milliseconds elapsed);
[[nodiscard]] bool isYoung(std::chrono::milliseconds elapsed);

[[nodiscard]] bool hasActiveMouseGesture(const CanvasState &state);

}
