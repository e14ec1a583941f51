#pragma once

#include "Memory/VisualMemoryItem.h"

namespace duzedi {

/// The item's summary as people read it: one that only says what it is has to be in their language.
[[nodiscard]] QString itemTitle(const VisualMemoryItem &item);

}
