#pragma once

#include "Capture/CapturedWindowInfo.h"
#include "Screen/ScreenSpace.h"

#include <functional>

namespace duzedi {

struct SelectionOverlayConfiguration;

/// The screen that a selection covers: the wanted one, the one with the pointer, else the one with the front window
/// of the wanted program or of any. Null without a screen. `listWindows` (front to back) is called only if needed.
[[nodiscard]] const ScreenInfo *
selectionTargetScreen(const SelectionOverlayConfiguration &configuration, const ScreenSpace &space, Point pointer,
                      const std::function<std::vector<CapturedWindowInfo>()> &listWindows);

}
