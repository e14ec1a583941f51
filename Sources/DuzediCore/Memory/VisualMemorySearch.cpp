#include "Memory/VisualMemorySearch.h"

#include "Memory/SearchText.h"
#include "Memory/TextMatching.h"

#include <algorithm>

namespace duzedi {

namespace {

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

VisualMemoryQuery::VisualMemoryQuery(const QString &text, const std::optional<QString> &collection)
    : m_text(SearchText::of(text.trimmed()))
    , m_collection(collection.value_or(QString()).trimmed())
    , m_collectionKey(caselessKey(m_collection))
{
}

bool VisualMemoryQuery::isNarrowerThan(const VisualMemoryQuery &wider) const
{
    return m_text.contains(wider.m_text) && (wider.m_collection.isEmpty() || wider.m_collection == m_collection);
}

bool VisualMemoryQuery::matches(const VisualMemoryItem &item, SearchText &scratch) const
{
    if (!m_collection.isEmpty() && !collects(item))
        return false;
    if (m_text.isEmpty())
        return true;
    collectTexts(item, scratch);
    return scratch.contains(m_text);
}

bool VisualMemoryQuery::isCollection(const QString &name) const
{
    return name == m_collection || caselessKey(name) == m_collectionKey;
}

bool VisualMemoryQuery::collects(const VisualMemoryItem &item) const
{
    if ((m_collection == u"Favorites" && item.isFavorite) || (m_collection == u"Pinned" && item.isPinned)
        || (item.sourceApp && isCollection(*item.sourceApp)))
        return true;
    const auto tags = item.visibleTags();
    return std::any_of(tags.begin(), tags.end(), [this](const QString &tag) { return isCollection(tag); })
        || (m_collection == u"Untagged" && tags.isEmpty());
}

QList<VisualMemoryItem> VisualMemorySearch::filter(const QList<VisualMemoryItem> &items, const QString &query,
                                                   const std::optional<QString> &collection)
{
    const VisualMemoryQuery wanted(query, collection);
    if (wanted.matchesEverything())
        return items;

    SearchText scratch;
    QList<VisualMemoryItem> found;
    found.reserve(items.size());
    std::copy_if(items.begin(), items.end(), std::back_inserter(found),
                 [&](const VisualMemoryItem &item) { return wanted.matches(item, scratch); });
    return found;
}

}
