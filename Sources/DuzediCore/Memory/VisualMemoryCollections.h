#pragma once

#include "Memory/VisualMemoryItem.h"

#include <QList>

namespace duzedi::VisualMemoryCollections {

/// Every tag and application name of the items once, whatever its case, in the order of the user's language.
[[nodiscard]] QStringList values(const QList<VisualMemoryItem> &items);

}
