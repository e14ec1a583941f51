#include "Settings/SettingsHeader.h"

#include "Glass/GlassFont.h"
#include "Glass/GlassLabel.h"
#include "Glass/GlassSegmentButton.h"
#include "Glass/GlassSymbolView.h"
#include "Glass/GlassTextField.h"
#include "Shell/Bundle/AppBundle.h"
#include "Shell/Texts/LocalizationStore.h"

#include <QHBoxLayout>
#include <QLabel>

namespace duzedi {

namespace {

constexpr GlassPanelSurface surface{26, 16, 8, std::nullopt};
constexpr int padding = 20;
constexpr int spacing = 14;
constexpr int searchWidth = 230;

struct CategoryLook {
    L10nKey title;
    const char *symbol;
};

CategoryLook lookOf(SettingsCategory category)
{
    switch (category) {
    case SettingsCategory::overview:
        return {L10nKey::settingsCategoryOverview, "sparkles"};
    case SettingsCategory::capture:
        return {L10nKey::settingsCategoryCapture, "viewfinder"};
    case SettingsCategory::shortcuts:
        return {L10nKey::settingsCategoryShortcuts, "command"};
    case SettingsCategory::files:
        return {L10nKey::settingsCategoryFiles, "folder"};
    case SettingsCategory::about:
        break;
    }
    return {L10nKey::settingsCategoryAbout, "info.circle"};
}

QString versionText()
{
    const QString version = AppBundle::main().version();
    return LocalizationStore::shared().format(L10nKey::settingsVersion,
                                              {version.isEmpty() ? QStringLiteral("Unknown") : version});
}

}

SettingsHeader::SettingsHeader()
    : GlassContainer(glassPanelStyle(surface))
{
    auto *column = new QVBoxLayout(this);
    column->setContentsMargins(padding, padding, padding, padding);
    column->setSpacing(spacing);
    column->addLayout(titleRow());
    column->addWidget(segments());
    setFocusProxy(m_query);
}

QString SettingsHeader::query() const
{
    return m_query->text();
}

void SettingsHeader::showCategory(SettingsCategory category)
{
    m_query->clear();
    select(category);
}

QLayout *SettingsHeader::titleRow()
{
    auto *version = glassLabel({}, 11, QFont::Medium, GlassTextLevel::secondary);
    followLanguage(version, [version] { version->setText(versionText()); });
    auto *names = new QVBoxLayout;
    names->setSpacing(1);
    names->addWidget(glassLabel(QStringLiteral("Ruzidizo"), 24, QFont::DemiBold));
    names->addWidget(version);

    auto *row = new QHBoxLayout;
    row->addLayout(names, 1);
    row->addWidget(searchField(), 0, Qt::AlignVCenter);
    return row;
}

QWidget *SettingsHeader::searchField()
{
    auto *box = new GlassContainer(glassSearchFieldStyle(16));
    box->setFixedSize(searchWidth, 36);
    auto *row = new QHBoxLayout(box);
    row->setContentsMargins(13, 0, 13, 0);
    row->setSpacing(8);
    m_query = new GlassTextField;
    m_query->setFrame(false);
    m_query->setFont(glassFont(13, QFont::Medium));
    followLanguage(m_query, [this] { m_query->setPlaceholderText(text(L10nKey::settingsSearchPlaceholder)); });
    connect(m_query, &QLineEdit::textChanged, this, &SettingsHeader::changed);
    row->addWidget(new GlassSymbolView(QStringLiteral("magnifyingglass"), 15, GlassTextLevel::secondary));
    row->addWidget(m_query);
    return box;
}

QWidget *SettingsHeader::segments()
{
    constexpr int groupPadding = 4;
    constexpr double groupRadius = 21;
    auto *group = new GlassContainer(glassControlGroupStyle(groupRadius));
    auto *row = new QHBoxLayout(group);
    row->setContentsMargins(groupPadding, groupPadding, groupPadding, groupPadding);
    row->setSpacing(6);
    for (const auto category : allCases<SettingsCategory>()) {
        const CategoryLook look = lookOf(category);
        auto *segment = new GlassSegmentButton({}, QLatin1String(look.symbol));
        segment->setFont(glassFont(12.5, QFont::DemiBold));
        segment->setMetrics({.cornerRadius = groupRadius - groupPadding, .horizontalPadding = 4, .verticalPadding = 9});
        followLanguage(segment, [segment, look] { segment->setText(text(look.title)); });
        connect(segment, &QAbstractButton::clicked, this, [this, category] {
            select(category);
            Q_EMIT changed();
        });
        m_segments.push_back(segment);
        row->addWidget(segment, 1);
    }
    select(m_category);
    return group;
}

void SettingsHeader::select(SettingsCategory category)
{
    m_category = category;
    for (std::size_t i = 0; i < m_segments.size(); ++i)
        m_segments[i]->setChecked(i == static_cast<std::size_t>(category));
}

}
