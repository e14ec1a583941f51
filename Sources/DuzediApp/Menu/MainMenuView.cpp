#include "Menu/MainMenuView.h"

#include "Glass/GlassAppearance.h"
#include "Glass/GlassContainer.h"
#include "Glass/GlassFont.h"
#include "Glass/GlassLabel.h"
#include "Glass/GlassSymbolView.h"
#include "Glass/GlassTextField.h"
#include "Glass/SymbolImageResolver.h"
#include "Menu/MainMenuButton.h"
#include "Menu/MainMenuButtonKinds.h"
#include "Menu/VisualMemoryQuickList.h"
#include "Shell/Texts/LocalizationStore.h"

#include <QButtonGroup>
#include <QLabel>
#include <QPainter>
#include <QVBoxLayout>

namespace duzedi {

namespace {

namespace Metrics {
constexpr int width = 356;
constexpr int compactHeight = 238; // while the library is empty
constexpr int expandedHeight = 462;
constexpr int margin = 22;
constexpr int scrollBarRoom = 12; // part of the right margin
constexpr int verticalMargin = 16;
constexpr int spacing = 12;
constexpr int headerHeight = 28;
constexpr int shownItems = 8;
}

using Action = StatusBarContextMenuAction;

const QString libraryIcon = QStringLiteral("rectangle.grid.2x2.fill");

/// Ends where the rows of the list do, whose scroll bar stands in the margin.
QLayout *besideMargin(QWidget *widget)
{
    auto *layout = new QHBoxLayout;
    layout->setContentsMargins(0, 0, Metrics::scrollBarRoom, 0);
    layout->addWidget(widget);
    return layout;
}

}

MainMenuView::MainMenuView(const StatusBarHost &host, VisualMemoryQuickRow::Actions itemActions,
                           VisualMemoryImages &images)
    : m_host(host)
    , m_hasItems(!host.visualMemoryItems().isEmpty())
{
    auto *layout = new QVBoxLayout(this);
    layout->setContentsMargins(Metrics::margin, Metrics::verticalMargin, Metrics::margin - Metrics::scrollBarRoom,
                               Metrics::verticalMargin);
    layout->setSpacing(Metrics::spacing);
    layout->addLayout(besideMargin(header()));
    if (QWidget *actions = coreActions())
        layout->addLayout(besideMargin(actions));
    layout->addLayout(besideMargin(divider()));
    // An empty library has nothing to search: its message takes the room of the search.
    if (m_hasItems)
        addLibrarySection(std::move(itemActions), images);
    else
        layout->addLayout(besideMargin(emptyState()), 1);
    setFixedSize(sizeFor(m_hasItems));
}

QSize MainMenuView::sizeFor(bool hasItems)
{
    return {Metrics::width, hasItems ? Metrics::expandedHeight : Metrics::compactHeight};
}

QWidget *MainMenuView::header()
{
    auto *bar = new QWidget;
    auto *layout = new QHBoxLayout(bar);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->setSpacing(Metrics::spacing - 2);
    layout->addWidget(glassLabel(QStringLiteral("Ruzidizo"), 18, QFont::DemiBold));
    layout->addStretch();

    const auto addButton = [&](L10nKey title, const QString &symbol, Action action) {
        if (!offers(action))
            return;
        MainMenuButton *button = mainMenuHeaderButton(text(title), symbol);
        if (action == Action::openVisualLibrary)
            button->setToolTip(button->text());
        start(*button, action);
        layout->addWidget(button);
    };
    addButton(L10nKey::contextMenuPreferences, QStringLiteral("gearshape.fill"), Action::openSettings);
    addButton(L10nKey::menuVisualLibraryHelp, libraryIcon, Action::openVisualLibrary);
    bar->setFixedHeight(Metrics::headerHeight);
    return bar;
}

QWidget *MainMenuView::coreActions()
{
    struct Entry {
        L10nKey title;
        MainMenuActionGlyph glyph;
        Action action;
    };
    QList<Entry> entries{{L10nKey::actionScreenshot, MainMenuActionGlyph::screenshot, Action::startScreenshot},
                         {L10nKey::menuRegionRecording, MainMenuActionGlyph::gifRegion, Action::startGIFRegion},
                         {L10nKey::actionLongshot, MainMenuActionGlyph::longshot, Action::startLongshot},
                         {L10nKey::actionGifWindow, MainMenuActionGlyph::gifWindow, Action::startGIFWindow}};
    entries.removeIf([this](const Entry &entry) { return !offers(entry.action); });
    if (entries.isEmpty())
        return nullptr;

    auto *bar = new QWidget;
    auto *layout = new QHBoxLayout(bar);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->setSpacing(0);
    QList<MainMenuCapture> captures;
    for (const Entry &entry : entries)
        captures += {text(entry.title), entry.glyph};
    const auto buttons = mainMenuCaptureButtons(captures, Metrics::width - 2 * Metrics::margin);
    for (qsizetype i = 0; i < entries.size(); ++i) {
        start(*buttons[i], entries[i].action);
        layout->addWidget(buttons[i], 1);
    }
    return bar;
}

void MainMenuView::addLibrarySection(VisualMemoryQuickRow::Actions itemActions, VisualMemoryImages &images)
{
    constexpr int spacing = 10;
    auto *section = new QVBoxLayout;
    section->setSpacing(spacing);
    section->addLayout(besideMargin(searchField()));
    section->addLayout(besideMargin(quickFilters()));
    m_list = new VisualMemoryQuickList(std::move(itemActions), images, libraryFooter(),
                                       Metrics::width - 2 * Metrics::margin);
    m_nothingFound = glassLabel(text(L10nKey::menuVisualMemoryNothingFound), 12, QFont::DemiBold);
    section->addWidget(m_list, 1);
    section->addWidget(m_nothingFound);
    section->addStretch();
    static_cast<QVBoxLayout *>(layout())->addLayout(section, 1);
    refreshItems();
}

QWidget *MainMenuView::searchField()
{
    auto *box = new GlassContainer(glassSearchFieldStyle(8));
    box->setFixedHeight(32);
    auto *layout = new QHBoxLayout(box);
    layout->setContentsMargins(10, 0, 10, 0);
    layout->setSpacing(8);
    m_query = new GlassTextField;
    m_query->setFrame(false);
    m_query->setFont(glassFont(12));
    m_query->setPlaceholderText(text(L10nKey::menuVisualMemorySearchPlaceholder));
    connect(m_query, &QLineEdit::textChanged, this, &MainMenuView::showFound);
    setFocusProxy(m_query);
    layout->addWidget(new GlassSymbolView(QStringLiteral("magnifyingglass"), SymbolImageResolver::sizeForFont(11),
                                          GlassTextLevel::secondary));
    layout->addWidget(m_query);
    return box;
}

QWidget *MainMenuView::quickFilters()
{
    auto *bar = new QWidget;
    auto *layout = new QHBoxLayout(bar);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->setSpacing(6);
    auto *group = new QButtonGroup(bar);
    for (const auto filter :
         {VisualMemoryQuickFilter::recent, VisualMemoryQuickFilter::favorite, VisualMemoryQuickFilter::pinned,
          VisualMemoryQuickFilter::images, VisualMemoryQuickFilter::text}) {
        MainMenuButton *button = mainMenuFilterButton(text(titleKey(filter)));
        button->setChecked(filter == m_filter);
        connect(button, &QAbstractButton::clicked, this, [this, filter] {
            m_filter = filter;
            showFound();
        });
        group->addButton(button);
        layout->addWidget(button);
    }
    layout->addStretch();
    return bar;
}

QWidget *MainMenuView::emptyState() const
{
    auto *box = new QWidget;
    auto *layout = new QVBoxLayout(box);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->setSpacing(4);
    layout->addStretch();
    layout->addWidget(glassLabel(text(L10nKey::menuVisualMemoryEmptyTitle), 12, QFont::DemiBold));
    auto *detail = glassLabel(text(L10nKey::menuVisualMemoryEmptyDetail), 11, QFont::Normal, GlassTextLevel::secondary);
    detail->setWordWrap(true);
    layout->addWidget(detail);
    layout->addStretch();
    return box;
}

QWidget *MainMenuView::libraryFooter()
{
    if (!offers(Action::openVisualLibrary))
        return nullptr;
    auto *footer = new QWidget;
    auto *layout = new QVBoxLayout(footer);
    layout->setContentsMargins(0, 3, 0, 0);
    layout->setSpacing(3);
    auto *line = divider();
    line->setContentsMargins(8, 0, 8, 0);
    layout->addWidget(line);
    MainMenuButton *button = mainMenuFooterButton(text(L10nKey::menuVisualMemoryViewMore), libraryIcon);
    start(*button, Action::openVisualLibrary);
    layout->addWidget(button);
    return footer;
}

QWidget *MainMenuView::divider() const
{
    class Divider : public QWidget {
        void paintEvent(QPaintEvent *) override
        {
            QPainter(this).fillRect(contentsRect(), glassTheme(*this).separator);
        }
    };
    auto *line = new Divider;
    line->setFixedHeight(1);
    return line;
}

void MainMenuView::showFound()
{
    refreshItems();
    m_list->scrollToTop();
}

void MainMenuView::refreshItems()
{
    if (!m_list)
        return;
    const auto found = MainMenuVisualMemoryFilterPolicy::apply(m_filter, m_query->text(), m_host.visualMemoryItems());
    m_list->setItems(found.mid(0, Metrics::shownItems));
    m_list->setVisible(!found.isEmpty());
    m_nothingFound->setVisible(found.isEmpty());
}

void MainMenuView::start(MainMenuButton &button, Action action)
{
    connect(&button, &QAbstractButton::clicked, this, [this, action] {
        // The action closes the menu, and with it this view.
        const auto perform = m_host.actions.at(action);
        perform();
    });
}

bool MainMenuView::offers(Action action) const
{
    return m_host.actions.contains(action);
}

}
