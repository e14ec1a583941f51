#include "LibraryWindow/LibrarySidebar.h"

#include "Glass/GlassLabel.h"
#include "LibraryWindow/CollectionButton.h"
#include "LibraryWindow/CollectionList.h"
#include "Shell/Bundle/AppIconImage.h"
#include "Shell/Texts/LocalizationStore.h"
#include "Threads/Background.h"

#include <QLabel>
#include <QVBoxLayout>

namespace duzedi {

namespace {

constexpr QMargins padding(18, 58, 18, 16);
constexpr int spacing = 18;
constexpr int iconSize = 24;

struct FixedCollection {
    L10nKey title;
    const char *symbol;
    const char *name; // null for everything
};

constexpr FixedCollection fixedCollections[] = {
    {L10nKey::visualMemoryCollectionAll, "square.grid.2x2", nullptr},
    {L10nKey::visualMemoryCollectionUntagged, "tag.slash", "Untagged"},
    {L10nKey::visualMemoryCollectionFavorites, "star", "Favorites"},
    {L10nKey::visualMemoryCollectionPinned, "pin", "Pinned"},
};

}

LibrarySidebar::LibrarySidebar(LibraryContents &contents)
    : m_contents(contents)
    , m_list(new CollectionList([this](const QString &name) { choose(name); }))
{
    auto *column = new QVBoxLayout(this);
    column->setContentsMargins(padding);
    column->setSpacing(spacing);
    column->addWidget(header());

    auto *rows = new QVBoxLayout;
    rows->setSpacing(8);
    for (const FixedCollection &collection : fixedCollections) {
        auto *button = new CollectionButton(QString::fromLatin1(collection.symbol));
        const auto name = collection.name ? std::optional(QString::fromLatin1(collection.name)) : std::nullopt;
        connect(button, &QAbstractButton::clicked, this, [this, name] { choose(name); });
        followLanguage(button, [button, title = collection.title] { button->setText(text(title)); });
        rows->addWidget(button);
        m_rows.push_back({button, name});
    }
    column->addLayout(rows);

    auto *tags = new QVBoxLayout;
    tags->setSpacing(10);
    QLabel *heading = glassLabel({}, 11, QFont::DemiBold, GlassTextLevel::secondary);
    followLanguage(heading, [heading] { heading->setText(text(L10nKey::visualMemorySmartCollections).toUpper()); });
    tags->addWidget(heading);
    tags->addWidget(m_list, 1);
    column->addLayout(tags, 1);

    setFixedWidth(sidebarWidth);
    showChoice();
}

QWidget *LibrarySidebar::header() const
{
    auto *bar = new QWidget;
    auto *row = new QHBoxLayout(bar);
    row->setContentsMargins(0, 0, 0, 0);
    row->setSpacing(10);
    auto *icon = new QLabel;
    icon->setPixmap(AppIconImage::standard().pixmap({iconSize, iconSize}, devicePixelRatioF()));
    row->addWidget(icon);

    auto *titles = new QVBoxLayout;
    titles->setSpacing(2);
    titles->addWidget(glassLabel(QStringLiteral("Ruzidizo"), 17, QFont::DemiBold));
    QLabel *subtitle = glassLabel({}, 12, QFont::Medium, GlassTextLevel::secondary);
    followLanguage(subtitle, [subtitle] { subtitle->setText(text(L10nKey::visualMemoryLibraryTitle)); });
    titles->addWidget(subtitle);
    row->addLayout(titles);
    row->addStretch();
    return bar;
}

void LibrarySidebar::refreshCounts()
{
    m_rows.front().button->setCount(m_contents.items().size());
    m_isOutdated = true;
    if (m_isCounting)
        return;
    m_isCounting = true;
    m_isOutdated = false;
    const auto count = [items = m_contents.items()] { return VisualMemoryLibraryCollectionSummary::of(items); };
    inBackground(this, count, [this](const VisualMemoryLibraryCollectionSummary &summary) {
        m_isCounting = false;
        m_rows[1].button->setCount(summary.untaggedCount);
        m_rows[2].button->setCount(summary.favoriteCount);
        m_rows[3].button->setCount(summary.pinnedCount);
        m_list->setSummary(summary);
        if (m_isOutdated)
            refreshCounts();
    });
}

void LibrarySidebar::choose(const std::optional<QString> &collection)
{
    m_contents.setCollection(collection);
    showChoice();
}

void LibrarySidebar::showChoice()
{
    for (const FixedRow &row : m_rows)
        row.button->setChecked(row.collection == m_contents.collection());
    m_list->setChosen(m_contents.collection());
}

}
