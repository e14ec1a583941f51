#pragma once

#include "Memory/VisualMemoryItem.h"
#include "Selection/ScreenSelectionResult.h"

namespace duzedi::VisualMemorySourceCollector {

/// The program that the user works in and its window, also while a window of ours lies in front. To be asked before a
/// capture begins, and on the main thread.
[[nodiscard]] VisualMemorySource currentSource();

/// The window that was selected, or else the front one in the middle of the selection; `fallback` where there is none.
[[nodiscard]] VisualMemorySource sourceForSelection(const ScreenSelectionResult &selection,
                                                    const VisualMemorySource &fallback);

}
