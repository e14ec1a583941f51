#include "Glass/GlassSwitch.h"
#include "Settings/Cards/SettingsCards.h"
#include "Settings/Controls/SettingsLabel.h"
#include "Settings/Controls/SettingsRows.h"
#include "Settings/SettingsCard.h"

#include <QLabel>

namespace duzedi {

SettingsCard *captureExperienceCard(SettingsContext &context)
{
    using Preferences = AppPreferences;
    const SettingsHost &host = context.host();
    auto *card = new SettingsCard(L10nKey::settingsCaptureExperienceCard, QStringLiteral("sparkles.rectangle.stack"));
    card->add(toggleRow(
        context, L10nKey::settingsLaunchAtLogin,
        [&context] { return context.host().preferences().launchAtLoginEnabled; }, host.setLaunchAtLoginEnabled));
    card->add(toggleRow(context, L10nKey::settingsHideDesktopIconsManually, host.desktopIconsHidden,
                        host.setDesktopIconsHidden));
    for (const auto &[title, field] : std::initializer_list<std::pair<L10nKey, bool Preferences::*>>{
             {L10nKey::settingsAutoHideDesktopScreenshot, &Preferences::autoHideDesktopIconsForScreenshot},
             {L10nKey::settingsAutoHideDesktopLongshot, &Preferences::autoHideDesktopIconsForLongshot},
             {L10nKey::settingsAutoHideDesktopGIFRegion, &Preferences::autoHideDesktopIconsForGIFRegion},
             {L10nKey::settingsBackgroundPanelDefaultOpen, &Preferences::backgroundToolEnabledByDefault},
             {L10nKey::settingsBackgroundAutoApply, &Preferences::backgroundAutoApplyEnabled},
             {L10nKey::settingsEnhanceAnnotationColors, &Preferences::enhanceAnnotationColors},
             {L10nKey::settingsAllowNestedScreenshotHotkey, &Preferences::allowNestedScreenshotHotkey}})
        card->add(toggleRow(context, title, field));
    card->add(settingsHint(L10nKey::settingsCaptureExperienceHint));
    return card;
}

}
