#include "Shell/Hotkeys/HotkeyValidation.h"

#include "Shell/Hotkeys/HotkeyFields.h"

namespace duzedi::HotkeyValidation {

namespace {

template <typename Action>
std::optional<Action> findConflict(Action action, const HotkeyConfiguration &proposed,
                                   const AppPreferences &preferences)
{
    if (proposed.normalizedKey().isEmpty())
        return std::nullopt;
    for (const Action other : allCases<Action>()) {
        if (other != action && proposed.isSameShortcut(preferences.*hotkeyField(other)))
            return other;
    }
    return std::nullopt;
}

}

std::optional<GlobalHotkeyAction> conflictingAction(GlobalHotkeyAction action, const HotkeyConfiguration &proposed,
                                                    const AppPreferences &preferences)
{
    return findConflict(action, proposed, preferences);
}

std::optional<EditorHotkeyAction> conflictingAction(EditorHotkeyAction action, const HotkeyConfiguration &proposed,
                                                    const AppPreferences &preferences)
{
    return findConflict(action, proposed, preferences);
}

bool isSystemReservedScreenshotShortcut(const HotkeyConfiguration &hotkey)
{
    const QString key = hotkey.normalizedKey();
    return hotkey.modifiers.contains(HotkeyModifiers::command | HotkeyModifiers::shift)
        && (key == QLatin1String("3") || key == QLatin1String("4") || key == QLatin1String("5"));
}

}
