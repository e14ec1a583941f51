#pragma once

#include "Settings/Hotkeys/HotkeyRecordTarget.h"

#include <QString>

#include <optional>

namespace duzedi {

/// Why a shortcut can't be the one of the target, in words for the user; nothing when it can.
[[nodiscard]] std::optional<QString> hotkeyRefusal(const HotkeyRecordTarget &target, const HotkeyConfiguration &hotkey,
                                                   const AppPreferences &preferences);

/// Another program or the desktop has it.
[[nodiscard]] QString reservedHotkeyMessage(const HotkeyConfiguration &hotkey);

}
