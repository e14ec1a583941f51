#pragma once

#include "Memory/VisualMemoryItem.h"

#include <QList>

namespace duzedi::VisualMemorySearch {

/// The items that hold the query in any of their texts and belong to the collection, in the order given.
/// A collection is a tag, an application name, or "Favorites", "Pinned" or "Untagged".
[[nodiscard]] QList<VisualMemoryItem> filter(const QList<VisualMemoryItem> &items, const QString &query,
                                             const std::optional<QString> &collection = {});

}
