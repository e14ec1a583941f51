#pragma once

#include "Menu/MainMenuVisualMemoryFilterPolicy.h"
#include "Menu/StatusBarHost.h"
#include "Menu/VisualMemoryQuickRow.h"

#include <QWidget>

class QLineEdit;

namespace duzedi {

class MainMenuButton;
class VisualMemoryImages;
class VisualMemoryQuickList;

/// What the status item's popover shows: the captures that can be started, and the newest items of the library.
class MainMenuView : public QWidget {
    Q_OBJECT

public:
    MainMenuView(const StatusBarHost &host, VisualMemoryQuickRow::Actions itemActions, VisualMemoryImages &images);

    /// Wide enough for everything, and higher when the library holds something to show.
    [[nodiscard]] static QSize sizeFor(bool hasItems);

    void refreshItems();

private:
    [[nodiscard]] QWidget *header();
    [[nodiscard]] QWidget *coreActions(); // null when there are none
    void addLibrarySection(VisualMemoryQuickRow::Actions itemActions, VisualMemoryImages &images);
    [[nodiscard]] QWidget *searchField();
    [[nodiscard]] QWidget *quickFilters();
    [[nodiscard]] QWidget *emptyState() const;
    [[nodiscard]] QWidget *libraryFooter();
    [[nodiscard]] QWidget *divider() const;
    void showFound();
    void start(MainMenuButton &button, StatusBarContextMenuAction action);
    [[nodiscard]] bool offers(StatusBarContextMenuAction action) const;

    const StatusBarHost &m_host;
    bool m_hasItems;
    VisualMemoryQuickFilter m_filter = VisualMemoryQuickFilter::recent;
    QLineEdit *m_query = nullptr;
    VisualMemoryQuickList *m_list = nullptr;
    QWidget *m_nothingFound = nullptr;
};

}
