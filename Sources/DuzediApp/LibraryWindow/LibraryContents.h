#pragma once

#include "Memory/VisualMemoryItem.h"
#include "Memory/VisualMemorySearch.h"

#include <QList>
#include <QObject>

#include <vector>

namespace duzedi {

enum class VisualMemoryLibraryContentFilter { all, image, text };

/// What the library window shows of the library: the items that match, newest first, and the one that the user chose.
/// Kept as positions in the whole list, so that a key in the search field copies no item.
class LibraryContents : public QObject {
    Q_OBJECT

public:
    using Filter = VisualMemoryLibraryContentFilter;

    void setItems(const QList<VisualMemoryItem> &items);
    void setQuery(const QString &query);
    /// Nothing for the whole library.
    void setCollection(const std::optional<QString> &collection);
    void setContentFilter(Filter filter);
    void select(const QString &id);

    [[nodiscard]] const QList<VisualMemoryItem> &items() const { return m_items; }
    [[nodiscard]] const std::optional<QString> &collection() const { return m_collection; }
    [[nodiscard]] Filter contentFilter() const { return m_filter; }

    [[nodiscard]] qsizetype count() const { return static_cast<qsizetype>(m_shown.size()); }
    [[nodiscard]] const VisualMemoryItem &item(qsizetype index) const
    {
        return m_items.at(m_shown[static_cast<size_t>(index)]);
    }

    [[nodiscard]] const QString &selectedID() const { return m_selectedID; }
    [[nodiscard]] const VisualMemoryItem *selectedItem() const;
    /// The selected one, else the newest that is shown.
    [[nodiscard]] const VisualMemoryItem *detailedItem() const;

Q_SIGNALS:
    void itemsChanged();
    void shownItemsChanged();
    /// After the former, when the user looks for something else.
    void searchChanged();
    void selectionChanged();

private:
    using Positions = std::vector<qsizetype>;
    void search();
    [[nodiscard]] Positions allPositions() const;
    [[nodiscard]] Positions matching(const Positions &candidates) const;
    [[nodiscard]] bool isWanted(const VisualMemoryItem &item) const;

    QList<VisualMemoryItem> m_items; // in the order in which they are shown
    QString m_query;
    std::optional<QString> m_collection;
    Filter m_filter = Filter::all;
    QString m_selectedID;

    // Of the last search: the next may only have to look through what it found.
    VisualMemoryQuery m_searched{QString()};
    Filter m_searchedFilter = Filter::all;
    Positions m_shown;
};

}
