#include "Preferences/PreferencesMigrations.h"

#include "Preferences/AppPreferences.h"

namespace duzedi {

namespace {

constexpr HotkeyModifiers earlierModifiers = HotkeyModifiers::command | HotkeyModifiers::shift;

bool replaceEarlierHotkey(AppPreferences &preferences, HotkeyConfiguration AppPreferences::*hotkey)
{
    const HotkeyConfiguration today = AppPreferences().*hotkey;
    if (preferences.*hotkey != HotkeyConfiguration{today.key, earlierModifiers})
        return false;
    preferences.*hotkey = today;
    return true;
}

}

bool migrateSystemShortcutConflictingDefaultHotkeys(AppPreferences &preferences)
{
    bool hasChanged = false;
    for (const auto hotkey : {&AppPreferences::screenshotHotkey, &AppPreferences::longshotHotkey,
                              &AppPreferences::gifRegionHotkey, &AppPreferences::gifWindowHotkey})
        hasChanged |= replaceEarlierHotkey(preferences, hotkey);
    return hasChanged;
}

bool migrateLegacyEditorCopyDefaultHotkey(AppPreferences &preferences)
{
    return replaceEarlierHotkey(preferences, &AppPreferences::editorCopyHotkey);
}

bool migrateLegacyDesktopAutoHideDefaultsToOptIn(AppPreferences &preferences)
{
    const auto switches = {&AppPreferences::autoHideDesktopIconsForScreenshot,
                           &AppPreferences::autoHideDesktopIconsForLongshot,
                           &AppPreferences::autoHideDesktopIconsForGIFRegion};
    for (const auto isOn : switches) {
        if (!(preferences.*isOn))
            return false;
    }
    for (const auto isOn : switches)
        preferences.*isOn = false;
    return true;
}

bool migrateLegacyGIFFrameRateForSmoothPlayback(AppPreferences &preferences)
{
    const double smooth = AppPreferences().gifFPS;
    if (!(preferences.gifFPS < smooth))
        return false;
    preferences.gifFPS = smooth;
    return true;
}

}
