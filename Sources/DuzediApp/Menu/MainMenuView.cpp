#include "Menu/MainMenuView.h"

#include "Glass/ColorSafety.h"
#include "Glass/GlassAppearance.h"
#include "Glass/GlassContainer.h"
#include "Glass/GlassFont.h"
#include "Glass/GlassLabel.h"
#include "Glass/GlassShape.h"
#include "Glass/GlassSymbolView.h"
#include "Glass/SymbolImageResolver.h"
#include "Menu/MainMenuActionGlyph.h"
#include "Menu/MainMenuButton.h"
#include "Menu/MainMenuPanelLinePalette.h"
#include "Menu/VisualMemoryQuickList.h"
#include "Shell/Texts/LocalizationStore.h"

#include <QButtonGroup>
#include <QLabel>
#include <QLineEdit>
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
constexpr int headerButton = 28;
constexpr int actionTile = 38;
constexpr double symbolFont = 11.5;
constexpr double actionFont = 10;
constexpr int shownItems = 8;
}

using Action = StatusBarContextMenuAction;

const QString libraryIcon = QStringLiteral("rectangle.grid.2x2.fill");

MainMenuButton::Look headerButtonLook(const QString &symbol)
{
    return [symbol](QPainter &painter, const MainMenuButton &button) {
        paintPressedTile(painter, button, 0.2);
        SymbolImageResolver::paint(painter, button.rect(), symbol,
                                   SymbolImageResolver::sizeForFont(Metrics::symbolFont),
                                   glassTheme(button).primaryText);
    };
}

/// Ends where the rows of the list do, whose scroll bar stands in the margin.
QLayout *besideMargin(QWidget *widget)
{
    auto *layout = new QHBoxLayout;
    layout->setContentsMargins(0, 0, Metrics::scrollBarRoom, 0);
    layout->addWidget(widget);
    return layout;
}

QSize wrappedSize(const QFontMetrics &metrics, const QString &title, int width)
{
    return metrics.boundingRect(0, 0, width, 100, Qt::TextWordWrap, title).size();
}

/// The smallest width that takes no more lines than `width`, so that the lines are about equally long.
int balancedWidth(const QFontMetrics &metrics, const QString &title, int width)
{
    const int height = wrappedSize(metrics, title, width).height();
    while (true) {
        const QSize size = wrappedSize(metrics, title, width - 1);
        if (size.height() > height || size.width() > width - 1)
            return width;
        --width;
    }
}

/// A drawing on a tile, and its title below.
MainMenuButton::Look actionLook(MainMenuActionGlyph glyph, int titleWidth)
{
    return [glyph, titleWidth](QPainter &painter, const MainMenuButton &button) {
        const auto &theme = glassTheme(button);
        const QColor control = button.palette().color(QPalette::Base);
        paintPressedTile(painter, button, 0.22);

        const QRectF tile((button.width() - Metrics::actionTile) / 2, 4, Metrics::actionTile, Metrics::actionTile);
        painter.fillPath(glassRoundedRect(tile, 9), withOpacity(control, 0.68));
        painter.strokePath(glassRoundedRect(tile.adjusted(0.5, 0.5, -0.5, -0.5), 8.5),
                           QPen(MainMenuPanelLinePalette::borderLineColor(theme.colorScheme), 1));
        paintMainMenuActionGlyph(painter, tile, glyph, {theme.colorScheme, menuAccentColor(button), control});

        painter.setFont(glassFont(Metrics::actionFont, QFont::Medium));
        painter.setPen(withOpacity(theme.primaryText, 0.9));
        painter.drawText(QRectF((button.width() - titleWidth) / 2, tile.bottom() + 6, titleWidth,
                                button.height() - tile.bottom() - 8),
                         Qt::AlignHCenter | Qt::AlignTop | Qt::TextWordWrap, button.text());
    };
}

void filterLook(QPainter &painter, const MainMenuButton &button)
{
    const auto &theme = glassTheme(button);
    const QRectF capsule = button.rect();
    painter.fillPath(glassRoundedRect(capsule, capsule.height() / 2),
                     button.isChecked() ? withOpacity(menuAccentColor(button), 0.22)
                                        : withOpacity(theme.isDark() ? Qt::white : Qt::black, 0.06));
    painter.setFont(button.font());
    painter.setPen(theme.primaryText);
    painter.drawText(capsule, Qt::AlignCenter, button.text());
}

void footerLook(QPainter &painter, const MainMenuButton &button)
{
    const auto &theme = glassTheme(button);
    const QRectF row = button.rect();
    if (button.underMouse())
        painter.fillPath(glassRoundedRect(row, 8), withOpacity(button.palette().color(QPalette::Highlight), 0.14));
    constexpr double symbolWidth = 28;
    const QRectF icon(8, 0, symbolWidth, row.height());
    SymbolImageResolver::paint(painter, icon, libraryIcon, SymbolImageResolver::sizeForFont(Metrics::symbolFont),
                               theme.secondaryText);
    SymbolImageResolver::paint(painter, QRectF(row.right() - 20, 0, 12, row.height()), QStringLiteral("chevron.right"),
                               SymbolImageResolver::sizeForFont(10), theme.secondaryText);

    const QRectF title = row.adjusted(icon.right() + 8, 0, -24, 0);
    QFont font = glassFont(Metrics::symbolFont, QFont::DemiBold);
    const double needed = QFontMetricsF(font).horizontalAdvance(button.text());
    if (needed > title.width())
        font = glassFont(Metrics::symbolFont * qMax(0.8, title.width() / needed), QFont::DemiBold);
    painter.setFont(font);
    painter.setPen(withOpacity(theme.primaryText, 0.82));
    painter.drawText(title, Qt::AlignVCenter | Qt::AlignLeft,
                     QFontMetricsF(font).elidedText(button.text(), Qt::ElideRight, title.width()));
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
        auto *button = new MainMenuButton(text(title), headerButtonLook(symbol));
        button->setFixedSize(Metrics::headerButton, Metrics::headerButton);
        button->setFocusPolicy(Qt::NoFocus);
        if (action == Action::openVisualLibrary)
            button->setToolTip(button->text());
        start(*button, action);
        layout->addWidget(button);
    };
    addButton(L10nKey::contextMenuPreferences, QStringLiteral("gearshape.fill"), Action::openSettings);
    addButton(L10nKey::menuVisualLibraryHelp, libraryIcon, Action::openVisualLibrary);
    bar->setFixedHeight(Metrics::headerButton);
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

    constexpr int gap = 6; // between titles
    const int width = (Metrics::width - 2 * Metrics::margin) / static_cast<int>(entries.size());
    const QFontMetrics metrics(glassFont(Metrics::actionFont, QFont::Medium));
    int titleHeight = 0; // two lines where a language needs them
    for (const Entry &entry : entries)
        titleHeight = qMax(titleHeight, wrappedSize(metrics, text(entry.title), width - gap).height());

    auto *bar = new QWidget;
    auto *layout = new QHBoxLayout(bar);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->setSpacing(0);
    for (const Entry &entry : entries) {
        auto *button = new MainMenuButton(
            text(entry.title), actionLook(entry.glyph, balancedWidth(metrics, text(entry.title), width - gap)));
        button->setPressedFade(120);
        button->setSizeHint({width, 4 + Metrics::actionTile + 6 + titleHeight + 4});
        start(*button, entry.action);
        layout->addWidget(button, 1);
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
    m_emptyState = emptyState();
    section->addWidget(m_list, 1);
    section->addWidget(m_emptyState);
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
    m_query = new QLineEdit;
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
    const QFont font = glassFont(10, QFont::DemiBold);
    for (const auto filter :
         {VisualMemoryQuickFilter::recent, VisualMemoryQuickFilter::favorite, VisualMemoryQuickFilter::pinned,
          VisualMemoryQuickFilter::images, VisualMemoryQuickFilter::text}) {
        auto *button = new MainMenuButton(text(titleKey(filter)), &filterLook);
        button->setFont(font);
        button->setCheckable(true);
        button->setChecked(filter == m_filter);
        button->setFixedSize(QFontMetrics(font).horizontalAdvance(button->text()) + 14, 22);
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
    auto *button = new MainMenuButton(text(L10nKey::menuVisualMemoryViewMore), &footerLook);
    button->setFixedHeight(36);
    button->setFocusPolicy(Qt::NoFocus);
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
    m_emptyState->setVisible(found.isEmpty());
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
