#include "Memory/VisualMemorySearch.h"

#include "Memory/SearchText.h"
#include "Memory/TextMatching.h"

#include <algorithm>

namespace duzedi::VisualMemorySearch {

namespace {

bool belongsTo(const VisualMemoryItem &item, const QString &collection)
{
    const auto tags = item.visibleTags();
    const auto isCollection = [&](const QString &name) { return equalsIgnoringCase(name, collection); };
    return std::any_of(tags.begin(), tags.end(), isCollection) || (item.sourceApp && isCollection(*item.sourceApp))
        || (collection == u"Favorites" && item.isFavorite) || (collection == u"Pinned" && item.isPinned)
        || (collection == u"Untagged" && tags.isEmpty());
}

template <typename Enum>
QString rawValueOrEmpty(const std::optional<Enum> &value)
{
    return value ? rawValue(*value) : QString();
}

/// All texts of an item in one, so that a query may reach from one into the next.
void collectTexts(const VisualMemoryItem &item, SearchText &text)
{
    text.clear();
    text.append(item.summary);
    text.appendWord(item.ocrText);
    text.appendWord(item.contextText);
    text.appendWord(item.url.fileName());
    text.appendWord(item.sourceURL ? QString::fromLatin1(item.sourceURL->toEncoded()) : QString());
    text.appendWord(item.sourceApp.value_or(QString()));
    text.appendWord(item.sourceWindow.value_or(QString()));
    text.appendWord(rawValueOrEmpty(item.contextKind));
    text.appendWord(rawValueOrEmpty(item.browserDeepCaptureStatus));
    text.appendWord(item.visibleTags().join(u' '));
}

}

QList<VisualMemoryItem> filter(const QList<VisualMemoryItem> &items, const QString &query,
                               const std::optional<QString> &collection)
{
    const auto wantedCollection = collection.value_or(QString()).trimmed();
    const auto wantedText = SearchText::of(query.trimmed());
    if (wantedCollection.isEmpty() && wantedText.isEmpty())
        return items;

    SearchText text;
    QList<VisualMemoryItem> found;
    found.reserve(items.size());
    for (const auto &item : items) {
        if (!wantedCollection.isEmpty() && !belongsTo(item, wantedCollection))
            continue;
        if (!wantedText.isEmpty()) {
            collectTexts(item, text);
            if (!text.contains(wantedText))
                continue;
        }
        found += item;
    }
    return found;
}

}
