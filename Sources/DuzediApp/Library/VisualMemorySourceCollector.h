#pragma once

#include "Memory/VisualMemoryItem.h"

namespace duzedi::VisualMemorySourceCollector {

/// The program that the user works in and its window, also while a window of ours lies in front. To be asked before a
/// capture begins, and on the main thread.
[[nodiscard]] VisualMemorySource currentSource();

}
