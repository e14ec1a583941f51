#pragma once

#include "Shell/Hotkeys/HotkeyFields.h"
#include "Shell/Texts/L10nKey.h"

#include <variant>

namespace duzedi {

/// While an area is selected
struct SelectionFullScreen {
    bool operator==(const SelectionFullScreen &) const = default;
};

/// Whose shortcut is recorded.
using HotkeyRecordTarget = std::variant<GlobalHotkeyAction, EditorHotkeyAction, SelectionFullScreen>;

[[nodiscard]] HotkeyField hotkeyField(const HotkeyRecordTarget &target);
[[nodiscard]] L10nKey hotkeyTitle(const HotkeyRecordTarget &target);

}
