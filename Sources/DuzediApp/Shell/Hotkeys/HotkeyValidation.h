#pragma once

#include "Preferences/AppPreferences.h"

#include <optional>

/// What a new shortcut is checked for before it is stored.
namespace duzedi::HotkeyValidation {

/// The first other action of the same kind that has the proposed shortcut.
[[nodiscard]] std::optional<GlobalHotkeyAction>
conflictingAction(GlobalHotkeyAction action, const HotkeyConfiguration &proposed, const AppPreferences &preferences);
[[nodiscard]] std::optional<EditorHotkeyAction>
conflictingAction(EditorHotkeyAction action, const HotkeyConfiguration &proposed, const AppPreferences &preferences);

/// Ctrl+Shift+3, 4 and 5, with or without more modifiers.
[[nodiscard]] bool isSystemReservedScreenshotShortcut(const HotkeyConfiguration &hotkey);

}
