#include "Settings/Cards/SettingsCards.h"
#include "Settings/Controls/SettingsLabel.h"
#include "Settings/Controls/SettingsRows.h"
#include "Settings/Controls/SettingsSegments.h"
#include "Settings/SettingsCard.h"

#include <QLabel>

namespace duzedi {

SettingsCard *appearanceCard(SettingsContext &context)
{
    using Mode = VisualAppearanceMode;
    auto *card = new SettingsCard(L10nKey::settingsAppearanceCard, QStringLiteral("circle.lefthalf.filled"));
    card->add(settingsHint(L10nKey::settingsAppearanceHint));
    card->add(choiceControl<SettingsSegments, Mode>(context, &AppPreferences::visualAppearanceMode,
                                                    {{Mode::system, L10nKey::settingsAppearanceFollowSystem},
                                                     {Mode::light, L10nKey::settingsAppearanceLight},
                                                     {Mode::dark, L10nKey::settingsAppearanceDark}}));
    return card;
}

}
