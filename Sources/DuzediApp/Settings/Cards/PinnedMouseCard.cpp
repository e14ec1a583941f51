#include "Glass/GlassSwitch.h"
#include "Settings/Cards/SettingsCards.h"
#include "Settings/Controls/SettingsBadge.h"
#include "Settings/Controls/SettingsLabel.h"
#include "Settings/Controls/SettingsRows.h"
#include "Settings/SettingsCard.h"

#include <QBoxLayout>
#include <QLabel>

namespace duzedi {

namespace {

QLayout *actionRow(SettingsContext &context, const QString &symbol, L10nKey title,
                   PinnedMouseDoubleClickAction AppPreferences::*field)
{
    using Action = PinnedMouseDoubleClickAction;
    auto *picker =
        choiceControl<SettingsPicker, Action>(context, field,
                                              {{Action::none, L10nKey::settingsPinnedMouseActionNone},
                                               {Action::close, L10nKey::settingsPinnedMouseActionClose},
                                               {Action::copyAndClose, L10nKey::settingsPinnedMouseActionCopyAndClose}});
    auto *row = new QHBoxLayout;
    row->setSpacing(12);
    row->addWidget(new SettingsBadge(symbol));
    row->addLayout(settingsRow(settingsLabel(title), picker), 1);
    return row;
}

}

SettingsCard *pinnedMouseShortcutsCard(SettingsContext &context)
{
    auto *card = new SettingsCard(L10nKey::settingsPinnedMouseCard, QStringLiteral("cursorarrow.click.2"));
    card->add(actionRow(context, QStringLiteral("cursorarrow.click.2"), L10nKey::settingsLeftDoubleClick,
                        &AppPreferences::pinnedLeftDoubleClickAction));
    card->add(actionRow(context, QStringLiteral("cursorarrow.rays"), L10nKey::settingsRightDoubleClick,
                        &AppPreferences::pinnedRightDoubleClickAction));
    card->add(settingsHint(L10nKey::settingsPinnedMouseEditUnavailable));
    card->add(toggleRow(context, L10nKey::settingsPinnedScreenshotOpacityControl,
                        &AppPreferences::showsPinnedScreenshotOpacityControl));
    card->add(settingsHint(L10nKey::settingsPinnedScreenshotOpacityControlHint));
    card->add(toggleRow(context, L10nKey::settingsClosePinnedScreenshotWithEscape,
                        &AppPreferences::closesPinnedScreenshotWithEscape));
    return card;
}

}
