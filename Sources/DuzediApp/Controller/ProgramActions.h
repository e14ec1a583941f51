#pragma once

#include "Hotkeys/HotkeyConfiguration.h"
#include "Menu/StatusBarContextMenuAction.h"

#include <functional>
#include <map>
#include <optional>
#include <vector>

namespace duzedi {

/// Something that the user can start, by a shortcut that works everywhere, from the menus, or both.
struct ProgramAction {
    std::function<void()> start;
    std::optional<GlobalHotkeyAction> shortcut;
    std::optional<StatusBarContextMenuAction> menu;
    std::function<void()> press; // what the shortcut does where that isn't `start`
};

/// Each flow hands in its own.
using ProgramActions = std::vector<ProgramAction>;

[[nodiscard]] std::map<GlobalHotkeyAction, std::function<void()>> shortcutActions(const ProgramActions &actions);
[[nodiscard]] std::map<StatusBarContextMenuAction, std::function<void()>> menuActions(const ProgramActions &actions);

}
