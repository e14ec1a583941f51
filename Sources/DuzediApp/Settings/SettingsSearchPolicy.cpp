#include "Settings/SettingsSearchPolicy.h"

#include "Shell/Texts/LocalizationStore.h"

#include <QStringList>

#include <algorithm>
#include <map>

namespace duzedi::SettingsSearchPolicy {

namespace {

using Card = SettingsCardKind;
using Key = L10nKey;

struct SearchWords {
    std::vector<Key> keys;
    const char *english = ""; // known by these words in every language
};

const std::map<Card, SearchWords> &searchWords()
{
    static const std::map<Card, SearchWords> words{
        {Card::language,
         {{Key::settingsLanguageCard, Key::settingsAppLanguage, Key::settingsTranslationTargetLanguage,
           Key::settingsLanguageSearchWords}}},
        {Card::appearance,
         {{Key::settingsAppearanceCard, Key::settingsAppearanceFollowSystem, Key::settingsAppearanceLight,
           Key::settingsAppearanceDark, Key::settingsAppearanceSearchWords},
          "Visual Memory"}},
        {Card::permissions,
         {{Key::settingsPermissionsCard, Key::settingsScreenRecordingPermission, Key::settingsAccessibilityPermission,
           Key::settingsPermissionGranted, Key::settingsPermissionNotGranted, Key::settingsPermissionsSearchWords}}},
        {Card::updates,
         {{Key::settingsUpdatesCard, Key::settingsCheckForUpdates, Key::settingsInstallUpdateNow,
           Key::settingsAutomaticUpdateChecks, Key::settingsCurrentVersion, Key::settingsLatestVersion,
           Key::settingsUpdatesSearchWords}}},
        {Card::selection,
         {{Key::settingsSelectionCard, Key::settingsCrosshair, Key::settingsMagnifier, Key::settingsRememberSelection,
           Key::settingsSmartSnap, Key::settingsSelectionSearchWords}}},
        {Card::captureExperience,
         {{Key::settingsCaptureExperienceCard, Key::settingsLaunchAtLogin, Key::settingsHideDesktopIconsManually,
           Key::settingsAutoHideDesktopScreenshot, Key::settingsAutoHideDesktopLongshot,
           Key::settingsAutoHideDesktopGIFRegion, Key::settingsBackgroundPanelDefaultOpen,
           Key::settingsBackgroundAutoApply, Key::settingsEnhanceAnnotationColors,
           Key::settingsAllowNestedScreenshotHotkey, Key::settingsCaptureExperienceSearchWords}}},
        {Card::floatingThumbnail,
         {{Key::settingsFloatingThumbnailCard, Key::settingsFloatingThumbnailAfterScreenshotExport,
           Key::settingsHideFloatingThumbnailDuringScreenshot, Key::settingsFloatingThumbnailPosition,
           Key::settingsFloatingThumbnailDismissDelay, Key::actionFloatingScreenshot,
           Key::settingsFloatingThumbnailSearchWords}}},
        {Card::longshot, {{Key::settingsLongshotCard, Key::settingsSamplingSpeed, Key::settingsLongshotSearchWords}}},
        {Card::gif,
         {{Key::settingsGifCard, Key::settingsFrameRate, Key::settingsMaxDuration, Key::settingsExportAfterCopy,
           Key::settingsGifSearchWords}}},
        {Card::hotkeys,
         {{Key::settingsHotkeysCard,
           Key::settingsHotkeyGlobalGroup,
           Key::settingsHotkeySelectionGroup,
           Key::settingsHotkeyEditorGroup,
           Key::actionSelectionFullScreen,
           Key::actionScreenshot,
           Key::actionFloatingScreenshot,
           Key::actionTextRecognitionScreenshot,
           Key::actionTranslateScreenshot,
           Key::actionPinClipboardText,
           Key::actionLongshot,
           Key::actionGifRegion,
           Key::actionGifWindow,
           Key::actionOpenAppPanel,
           Key::actionOpenVisualLibrary,
           Key::actionEditorPin,
           Key::actionEditorCopy,
           Key::actionEditorSave,
           Key::actionEditorOCR,
           Key::actionEditorTranslate,
           Key::settingsHotkeysSearchWords}}},
        {Card::pinnedMouse,
         {{Key::settingsPinnedMouseCard, Key::settingsLeftDoubleClick, Key::settingsRightDoubleClick,
           Key::settingsPinnedScreenshotOpacityControl, Key::settingsClosePinnedScreenshotWithEscape,
           Key::settingsPinnedMouseSearchWords}}},
        {Card::exportFolder,
         {{Key::settingsExportCard, Key::settingsDefaultExportDirectory, Key::settingsOpenDirectory,
           Key::settingsRestoreDefault, Key::settingsExportSearchWords}}},
        {Card::logs,
         {{Key::settingsLogsCard, Key::settingsSaveLogs, Key::settingsLogLocation, Key::settingsLogRetention,
           Key::settingsOpenLogsFolder, Key::settingsLogsSearchWords}}},
        {Card::visualMemoryRetention,
         {{Key::settingsVisualMemoryPolicyCard, Key::settingsPolicyAutoSave, Key::settingsPolicyRetention,
           Key::settingsStorageLimit, Key::settingsPolicyScreenshot, Key::settingsPolicyLongshot,
           Key::settingsPolicyVideo, Key::settingsPolicyCopiedText, Key::settingsPolicyCopiedImage,
           Key::settingsCleanNow, Key::settingsVisualMemoryPolicySearchWords},
          "GIF Visual Memory Pin Unlimited"}},
        {Card::about,
         {{Key::settingsCategoryAbout, Key::settingsPrivacyPolicy, Key::settingsUserAgreement,
           Key::settingsLegalDescription, Key::footerQuit, Key::settingsAboutSearchWords}}},
    };
    return words;
}

}

const std::vector<Card> &cards(SettingsCategory category)
{
    static const std::map<SettingsCategory, std::vector<Card>> cards{
        {SettingsCategory::overview, {Card::permissions, Card::language, Card::appearance}},
        {SettingsCategory::capture,
         {Card::selection, Card::captureExperience, Card::floatingThumbnail, Card::longshot, Card::gif}},
        {SettingsCategory::shortcuts, {Card::hotkeys, Card::pinnedMouse}},
        {SettingsCategory::files, {Card::exportFolder, Card::visualMemoryRetention, Card::logs}},
        {SettingsCategory::about, {Card::updates, Card::about}},
    };
    return cards.at(category);
}

SettingsCategory category(Card card)
{
    const auto categories = allCases<SettingsCategory>();
    return *std::find_if(categories.begin(), categories.end(), [card](SettingsCategory category) {
        const auto &its = cards(category);
        return std::find(its.begin(), its.end(), card) != its.end();
    });
}

std::vector<Card> visibleCards(SettingsCategory category, const QString &query)
{
    // Not by the user's locale: in Turkish, "GIF" would become "gıf".
    const QString wanted = query.trimmed().toLower();
    if (wanted.isEmpty())
        return cards(category);
    auto found = allCases<Card>();
    std::erase_if(found, [&](Card card) { return !searchText(card).toLower().contains(wanted); });
    return found;
}

QString searchText(Card card)
{
    const SearchWords &words = searchWords().at(card);
    QStringList texts;
    for (const Key key : words.keys)
        texts.append(text(key));
    texts.append(QString::fromLatin1(words.english));
    return texts.join(u' ');
}

}
