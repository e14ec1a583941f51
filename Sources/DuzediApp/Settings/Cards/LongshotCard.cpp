#include "Settings/Cards/SettingsCards.h"
#include "Settings/Controls/SettingsRows.h"
#include "Settings/Controls/SettingsSegments.h"
#include "Settings/SettingsCard.h"

namespace duzedi {

SettingsCard *longshotCard(SettingsContext &context)
{
    const auto speed = [](AppPreferences &preferences) -> LongshotSpeed & { return preferences.longshotConfig.speed; };
    auto *card =
        new SettingsCard(L10nKey::settingsLongshotCard, QStringLiteral("rectangle.portrait.on.rectangle.portrait"));
    card->add(
        captionedRow(L10nKey::settingsSamplingSpeed,
                     choiceControl<SettingsSegments, LongshotSpeed>(context, speed,
                                                                    {{LongshotSpeed::slow, L10nKey::speedSlow},
                                                                     {LongshotSpeed::normal, L10nKey::speedNormal},
                                                                     {LongshotSpeed::fast, L10nKey::speedFast}})));
    return card;
}

}
