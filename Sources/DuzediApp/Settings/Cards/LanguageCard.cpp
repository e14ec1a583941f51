#include "Settings/Cards/SettingsCards.h"
#include "Settings/Controls/SettingsLabel.h"
#include "Settings/Controls/SettingsRows.h"
#include "Settings/SettingsCard.h"

#include <QLabel>

namespace duzedi {

SettingsCard *languageCard(SettingsContext &context)
{
    const LocalizationStore &store = LocalizationStore::shared();
    std::vector<SettingsChoice<AppLanguage>> appLanguages;
    for (const auto language : allCases<AppLanguage>())
        appLanguages.push_back({language, [&store, language] { return store.appLanguageDisplayName(language); }});
    std::vector<SettingsChoice<TranslationTargetLanguage>> targets;
    for (const auto target : allCases<TranslationTargetLanguage>())
        targets.push_back({target, [&store, target] { return store.translationLanguageDisplayName(target); }});

    auto *card = new SettingsCard(L10nKey::settingsLanguageCard, QStringLiteral("globe"));
    card->add(
        settingsRow(settingsLabel(L10nKey::settingsAppLanguage),
                    choiceControl<SettingsPicker, AppLanguage>(context, &AppPreferences::appLanguage, appLanguages)));
    card->add(settingsRow(settingsLabel(L10nKey::settingsTranslationTargetLanguage),
                          choiceControl<SettingsPicker, TranslationTargetLanguage>(
                              context, &AppPreferences::translationTargetLanguage, targets)));
    return card;
}

}
