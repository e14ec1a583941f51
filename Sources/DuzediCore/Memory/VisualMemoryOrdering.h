#pragma once

#include "Memory/VisualMemoryItem.h"

#include <QList>

/// The orders in which every view shows the library.
namespace duzedi::VisualMemoryOrdering {

/// Newest first; of the same moment, by id.
[[nodiscard]] QList<VisualMemoryItem> chronological(QList<VisualMemoryItem> items);
/// Pinned items first, the last pinned at the top; the others chronologically.
[[nodiscard]] QList<VisualMemoryItem> pinnedFirst(QList<VisualMemoryItem> items);

/// Text order of ids: by code point, whatever the user's language.
[[nodiscard]] bool idPrecedes(const QString &a, const QString &b);

}
