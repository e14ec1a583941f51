#include "Glass/GlassSwitch.h"
#include "Settings/Cards/SettingsCards.h"
#include "Settings/Controls/SettingsLabel.h"
#include "Settings/Controls/SettingsRows.h"
#include "Settings/SettingsCard.h"

#include <QLabel>

namespace duzedi {

namespace {

PreferenceField<bool> assistant(bool SelectionAssistantPreferences::*isOn)
{
    return [isOn](AppPreferences &preferences) -> bool & { return preferences.selectionAssistant.*isOn; };
}

void rememberLastSelection(AppPreferences &preferences, bool remembers)
{
    preferences.selectionAssistant.remembersLastSelection = remembers;
    if (!remembers) {
        preferences.lastScreenshotSelection.reset();
        preferences.lastGIFRegionSelection.reset();
    }
}

}

SettingsCard *selectionCard(SettingsContext &context)
{
    using Assistant = SelectionAssistantPreferences;
    auto *card = new SettingsCard(L10nKey::settingsSelectionCard, QStringLiteral("scope"));
    card->add(toggleRow(context, L10nKey::settingsCrosshair, assistant(&Assistant::showsCrosshair)));
    card->add(toggleRow(context, L10nKey::settingsMagnifier, assistant(&Assistant::showsMagnifier)));
    card->add(toggleRow(
        context, L10nKey::settingsRememberSelection,
        [&context] { return context.value(assistant(&Assistant::remembersLastSelection)); },
        [&context](bool remembers) {
            context.update([remembers](AppPreferences &preferences) { rememberLastSelection(preferences, remembers); });
        }));
    card->add(toggleRow(context, L10nKey::settingsSmartSnap, assistant(&Assistant::smartSnapEnabled)));
    card->add(settingsHint(L10nKey::settingsSelectionHint));
    return card;
}

}
