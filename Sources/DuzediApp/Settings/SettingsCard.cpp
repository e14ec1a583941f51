#include "Settings/SettingsCard.h"

#include "Settings/Controls/SettingsBadge.h"
#include "Settings/Controls/SettingsLabel.h"

#include <QLabel>
#include <QVBoxLayout>

namespace duzedi {

namespace {

constexpr GlassPanelSurface surface{18, 10, 4, std::nullopt};
constexpr int padding = 18;
constexpr int headerSpacing = 10;
constexpr int spaceBelowHeader = 14;

}

SettingsCard::SettingsCard()
    : GlassContainer(glassPanelStyle(surface))
    , m_column(new QVBoxLayout(this))
{
    m_column->setContentsMargins(padding, padding, padding, padding);
}

SettingsCard::SettingsCard(L10nKey title, const QString &symbol, int spacing)
    : SettingsCard()
{
    auto *header = new QHBoxLayout;
    header->setSpacing(headerSpacing);
    header->addWidget(new SettingsBadge(symbol, SettingsTint::accent));
    header->addWidget(settingsLabel(title, 17), 1);
    auto *content = new QVBoxLayout;
    content->setSpacing(spacing);
    m_column->setSpacing(spaceBelowHeader);
    m_column->addLayout(header);
    m_column->addLayout(content);
    m_column = content;
}

void SettingsCard::add(QWidget *widget)
{
    m_column->addWidget(widget);
}

void SettingsCard::add(QLayout *layout)
{
    m_column->addLayout(layout);
}

}
