#pragma once

#include "Memory/VisualMemoryItem.h"

#include <QHash>
#include <QList>

namespace duzedi {

namespace VisualMemoryCollections {

/// Every tag and application name of the items once, whatever its case, in the order of the user's language.
[[nodiscard]] QStringList values(const QList<VisualMemoryItem> &items);

}

/// The collections of the whole library, with how much lies in each. Takes a while with many items: for any thread.
struct VisualMemoryLibraryCollectionSummary {
    QStringList collections; // tags and applications
    qsizetype untaggedCount = 0;
    qsizetype favoriteCount = 0;
    qsizetype pinnedCount = 0;
    QHash<QString, qsizetype> countsByKey; // by lower-cased name

    static VisualMemoryLibraryCollectionSummary of(const QList<VisualMemoryItem> &items);
    [[nodiscard]] qsizetype count(const QString &collection) const { return countsByKey.value(collection.toLower()); }

    bool operator==(const VisualMemoryLibraryCollectionSummary &) const = default;
};

}
