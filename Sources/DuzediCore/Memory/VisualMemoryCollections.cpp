#include "Memory/VisualMemoryCollections.h"

#include <QCollator>
#include <QSet>

#include <algorithm>

namespace duzedi {

namespace {

/// Names once each, in the best spelling that was seen.
class Names {
public:
    void add(const QString &name, const QString &key)
    {
        const auto known = m_positions.constFind(key);
        if (known == m_positions.constEnd()) {
            m_positions.insert(key, m_names.size());
            m_names += name;
        } else if (m_names[*known] == key) {
            m_names[*known] = name; // "Figma" says more than "figma"
        }
    }

    [[nodiscard]] QStringList sorted() const
    {
        QCollator collator;
        collator.setCaseSensitivity(Qt::CaseInsensitive);
        QStringList names = m_names;
        std::stable_sort(names.begin(), names.end(),
                         [&](const QString &a, const QString &b) { return collator.compare(a, b) < 0; });
        return names;
    }

private:
    QStringList m_names;
    QHash<QString, qsizetype> m_positions; // by lower-cased name
};

}

VisualMemoryLibraryCollectionSummary VisualMemoryLibraryCollectionSummary::of(const QList<VisualMemoryItem> &items)
{
    VisualMemoryLibraryCollectionSummary summary;
    Names names;
    QSet<QString> keys; // one item counts once for each
    for (const auto &item : items) {
        keys.clear();
        const auto tags = item.visibleTags();
        for (const auto &tag : tags) {
            const auto key = tag.toLower();
            names.add(tag, key);
            keys.insert(key);
        }
        if (const auto app = item.sourceApp.value_or(QString()).trimmed(); !app.isEmpty()) {
            const auto key = app.toLower();
            names.add(app, key);
            keys.insert(key);
        }
        summary.untaggedCount += tags.isEmpty() ? 1 : 0;
        summary.favoriteCount += item.isFavorite ? 1 : 0;
        summary.pinnedCount += item.isPinned ? 1 : 0;
        for (const auto &key : std::as_const(keys))
            ++summary.countsByKey[key];
    }
    summary.collections = names.sorted();
    return summary;
}

QStringList VisualMemoryCollections::values(const QList<VisualMemoryItem> &items)
{
    return VisualMemoryLibraryCollectionSummary::of(items).collections;
}

}
