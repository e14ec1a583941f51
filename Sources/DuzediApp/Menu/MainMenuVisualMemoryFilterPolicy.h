#pragma once

#include "Memory/VisualMemoryItem.h"
#include "Shell/Texts/L10nKey.h"

#include <QList>

namespace duzedi {

enum class VisualMemoryQuickFilter { recent, favorite, pinned, images, text };

[[nodiscard]] L10nKey titleKey(VisualMemoryQuickFilter filter);

namespace MainMenuVisualMemoryFilterPolicy {

/// The items that the filter lets through and that hold the query, newest first.
[[nodiscard]] QList<VisualMemoryItem> apply(VisualMemoryQuickFilter filter, const QString &query,
                                            const QList<VisualMemoryItem> &items);

}

}
