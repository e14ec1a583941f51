#include "LibraryWindow/LibraryContents.h"

#include "Memory/SearchText.h"
#include "Memory/VisualMemoryOrdering.h"

#include <QThread>
#include <QtConcurrentMap>

#include <algorithm>
#include <numeric>

namespace duzedi {

void LibraryContents::setItems(const QList<VisualMemoryItem> &items)
{
    m_items = VisualMemoryOrdering::chronological(items);
    m_shown = allPositions();
    m_searched = VisualMemoryQuery(QString());
    m_searchedFilter = Filter::all;
    Q_EMIT itemsChanged();
    search();
}

void LibraryContents::setQuery(const QString &query)
{
    m_query = query;
    search();
    Q_EMIT searchChanged();
}

void LibraryContents::setCollection(const std::optional<QString> &collection)
{
    m_collection = collection;
    search();
    Q_EMIT searchChanged();
}

void LibraryContents::setContentFilter(Filter filter)
{
    m_filter = filter;
    search();
    Q_EMIT searchChanged();
}

void LibraryContents::select(const QString &id)
{
    if (id == m_selectedID)
        return;
    m_selectedID = id;
    Q_EMIT selectionChanged();
}

const VisualMemoryItem *LibraryContents::selectedItem() const
{
    if (m_selectedID.isEmpty())
        return nullptr;
    const auto found = std::find_if(m_items.begin(), m_items.end(),
                                    [this](const VisualMemoryItem &item) { return item.id == m_selectedID; });
    return found == m_items.end() ? nullptr : &*found;
}

const VisualMemoryItem *LibraryContents::detailedItem() const
{
    if (const VisualMemoryItem *selected = selectedItem())
        return selected;
    return m_shown.empty() ? nullptr : &item(0);
}

void LibraryContents::search()
{
    const VisualMemoryQuery query(m_query, m_collection);
    const bool isNarrower =
        query.isNarrowerThan(m_searched) && (m_filter == m_searchedFilter || m_searchedFilter == Filter::all);
    m_searched = query;
    m_searchedFilter = m_filter;
    m_shown = matching(isNarrower ? m_shown : allPositions());

    const bool isSelectionShown = m_selectedID.isEmpty()
        || std::any_of(m_shown.begin(), m_shown.end(),
                       [this](qsizetype position) { return m_items.at(position).id == m_selectedID; });
    if (!isSelectionShown)
        m_selectedID.clear();
    Q_EMIT shownItemsChanged();
}

LibraryContents::Positions LibraryContents::allPositions() const
{
    Positions positions(static_cast<size_t>(m_items.size()));
    std::iota(positions.begin(), positions.end(), 0);
    return positions;
}

/// Texts are long and many: every processor core searches its part.
LibraryContents::Positions LibraryContents::matching(const Positions &candidates) const
{
    if (m_searched.matchesEverything() && m_filter == Filter::all)
        return candidates;

    struct Part {
        Positions::const_iterator begin;
        Positions::const_iterator end;
        Positions found;
    };
    constexpr size_t smallestPart = 256;
    const size_t count = std::clamp<size_t>(candidates.size() / smallestPart, 1,
                                            static_cast<size_t>(std::max(1, QThread::idealThreadCount())));
    std::vector<Part> parts(count);
    for (size_t i = 0; i < count; ++i) {
        const auto border = [&](size_t part) {
            return candidates.begin() + static_cast<ptrdiff_t>(candidates.size() * part / count);
        };
        parts[i] = {border(i), border(i + 1), {}};
    }
    const auto searchPart = [this](Part &part) {
        SearchText scratch;
        std::copy_if(part.begin, part.end, std::back_inserter(part.found), [&](qsizetype position) {
            const VisualMemoryItem &item = m_items.at(position);
            return isWanted(item) && m_searched.matches(item, scratch);
        });
    };
    if (count == 1)
        searchPart(parts.front());
    else
        QtConcurrent::blockingMap(parts, searchPart);

    Positions found;
    for (const Part &part : parts)
        found.insert(found.end(), part.found.begin(), part.found.end());
    return found;
}

bool LibraryContents::isWanted(const VisualMemoryItem &item) const
{
    return m_filter == Filter::all || (item.kind == ExportKind::clipboardText) == (m_filter == Filter::text);
}

}
