#pragma once

#include "Preferences/AppPreferences.h"

#include <array>
#include <cstddef>

namespace duzedi {

using HotkeyField = HotkeyConfiguration AppPreferences::*;

/// The preference that holds the shortcut of an action.
[[nodiscard]] constexpr HotkeyField hotkeyField(GlobalHotkeyAction action)
{
    constexpr std::array fields{
        &AppPreferences::screenshotHotkey,
        &AppPreferences::floatingScreenshotHotkey,
        &AppPreferences::textRecognitionScreenshotHotkey,
        &AppPreferences::translateScreenshotHotkey,
        &AppPreferences::pinClipboardTextHotkey,
        &AppPreferences::longshotHotkey,
        &AppPreferences::gifRegionHotkey,
        &AppPreferences::gifWindowHotkey,
        &AppPreferences::appPanelHotkey,
        &AppPreferences::visualLibraryHotkey,
    };
    return fields.at(static_cast<std::size_t>(action));
}

[[nodiscard]] constexpr HotkeyField hotkeyField(EditorHotkeyAction action)
{
    constexpr std::array fields{
        &AppPreferences::editorPinHotkey, &AppPreferences::editorCopyHotkey,      &AppPreferences::editorSaveHotkey,
        &AppPreferences::editorOCRHotkey, &AppPreferences::editorTranslateHotkey,
    };
    return fields.at(static_cast<std::size_t>(action));
}

}
