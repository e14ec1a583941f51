#pragma once

#include "LibraryWindow/LibraryContents.h"
#include "Memory/VisualMemoryCollections.h"

#include <QWidget>

#include <vector>

namespace duzedi {

class CollectionButton;
class CollectionList;

/// Chooses the collection that the library window shows.
class LibrarySidebar : public QWidget {
    Q_OBJECT

public:
    static constexpr int sidebarWidth = 238;

    explicit LibrarySidebar(LibraryContents &contents);

    /// To be called with every change of the library's items.
    void refreshCounts();

private:
    struct FixedRow {
        CollectionButton *button;
        std::optional<QString> collection;
    };
    [[nodiscard]] QWidget *header() const;
    void choose(const std::optional<QString> &collection);
    void showChoice();

    LibraryContents &m_contents;
    std::vector<FixedRow> m_rows;
    CollectionList *m_list;
    bool m_isCounting = false;
    bool m_isOutdated = false; // the items have changed since counting began
};

}
