#include "Settings/Hotkeys/HotkeyRefusal.h"

#include "Shell/Hotkeys/HotkeyValidation.h"
#include "Shell/Texts/LocalizationStore.h"

#include <algorithm>

namespace duzedi {

namespace {

/// Finds the shortcut that would mean two things at once.
struct Conflict {
    const HotkeyConfiguration &hotkey;
    const AppPreferences &preferences;

    std::optional<HotkeyRecordTarget> operator()(GlobalHotkeyAction action) const
    {
        if (const auto other = HotkeyValidation::conflictingAction(action, hotkey, preferences))
            return *other;
        if (hotkey.isSameShortcut(preferences.selectionFullScreenHotkey))
            return SelectionFullScreen();
        return std::nullopt;
    }
    std::optional<HotkeyRecordTarget> operator()(EditorHotkeyAction action) const
    {
        const auto other = HotkeyValidation::conflictingAction(action, hotkey, preferences);
        return other ? std::optional<HotkeyRecordTarget>(*other) : std::nullopt;
    }
    std::optional<HotkeyRecordTarget> operator()(SelectionFullScreen) const
    {
        const auto actions = allCases<GlobalHotkeyAction>();
        const auto other = std::find_if(actions.begin(), actions.end(), [this](GlobalHotkeyAction action) {
            return hotkey.isSameShortcut(preferences.*hotkeyField(action));
        });
        return other == actions.end() ? std::nullopt : std::optional<HotkeyRecordTarget>(*other);
    }
};

/// Whoever types this key in another program would miss it there.
bool isNeededForTyping(const HotkeyConfiguration &hotkey)
{
    const QString key = hotkey.normalizedKey();
    const bool isFunctionKey = key.size() > 1 && key[0] == u'F' && key[1].isDigit();
    const HotkeyModifiers modifiers = hotkey.modifiers;
    return !isFunctionKey && !modifiers.contains(HotkeyModifiers::command)
        && !modifiers.contains(HotkeyModifiers::option) && !modifiers.contains(HotkeyModifiers::control);
}

}

std::optional<QString> hotkeyRefusal(const HotkeyRecordTarget &target, const HotkeyConfiguration &hotkey,
                                     const AppPreferences &preferences)
{
    if (std::holds_alternative<GlobalHotkeyAction>(target)) {
        if (isNeededForTyping(hotkey))
            return text(L10nKey::settingsHotkeyNeedsModifier);
        if (HotkeyValidation::isSystemReservedScreenshotShortcut(hotkey))
            return reservedHotkeyMessage(hotkey);
    }
    if (const auto other = std::visit(Conflict{hotkey, preferences}, target))
        return LocalizationStore::shared().format(L10nKey::settingsHotkeyConflictMessage,
                                                  {hotkey.displayValue(), text(hotkeyTitle(*other))});
    return std::nullopt;
}

QString reservedHotkeyMessage(const HotkeyConfiguration &hotkey)
{
    return LocalizationStore::shared().format(L10nKey::settingsHotkeySystemReservedMessage, {hotkey.displayValue()});
}

}
