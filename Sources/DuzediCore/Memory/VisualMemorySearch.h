#pragma once

#include "Memory/VisualMemoryItem.h"

#include <QList>

namespace duzedi {

class SearchText;

/// What is looked for in the library: a text in any of an item's texts, and a collection that it belongs to. The latter
/// is a tag, an application name, or "Favorites", "Pinned" or "Untagged". Prepared once for all items.
class VisualMemoryQuery {
public:
    explicit VisualMemoryQuery(const QString &text, const std::optional<QString> &collection = {});

    [[nodiscard]] bool matchesEverything() const { return m_text.isEmpty() && m_collection.isEmpty(); }
    /// Whether everything that matches this one matches `wider`, too.
    [[nodiscard]] bool isNarrowerThan(const VisualMemoryQuery &wider) const;

    /// `scratch` is reused from item to item. Each thread has its own.
    [[nodiscard]] bool matches(const VisualMemoryItem &item, SearchText &scratch) const;

private:
    [[nodiscard]] bool isCollection(const QString &name) const;
    [[nodiscard]] bool collects(const VisualMemoryItem &item) const;

    QString m_text; // in the form of `SearchText`
    QString m_collection;
    QString m_collectionKey;
};

namespace VisualMemorySearch {

/// The items that match, in the order given.
[[nodiscard]] QList<VisualMemoryItem> filter(const QList<VisualMemoryItem> &items, const QString &query,
                                             const std::optional<QString> &collection = {});

}

}
