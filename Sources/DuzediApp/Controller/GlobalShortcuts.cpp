#include "Controller/GlobalShortcuts.h"

#include "Menu/MainMenuPopover.h"
#include "Recording/GIFAnnotationTextField.h"
#include "Settings/SettingsWindow.h"
#include "Shell/Log/RuntimeLogger.h"

namespace duzedi {

namespace {

HotkeyWindowRule windowRule(const QWidget &activeWindow)
{
    // The menu is there to start things from, also while something is typed into its search field.
    if (qobject_cast<const MainMenuPopover *>(&activeWindow))
        return HotkeyWindowRule::always;
    // While a text is typed on a recording, the recording can be stopped.
    if (qobject_cast<const GIFAnnotationTextField *>(&activeWindow))
        return HotkeyWindowRule::always;
    return qobject_cast<const SettingsWindow *>(&activeWindow) ? HotkeyWindowRule::never
                                                               : HotkeyWindowRule::unlessTyping;
}

}

GlobalShortcuts::GlobalShortcuts(const AppPreferences &preferences)
    : m_manager(m_registry,
                {.handleHotkey = [this](GlobalHotkeyAction action) { handle(action); },
                 .handlePinnedScreenshotEscape = [this] { m_pinnedScreenshotEscape(); },
                 .windowRule = &windowRule,
                 .takenChanged = [this](const QStringList &shortcuts) { m_takenChanged(shortcuts); }},
                preferences)
{
}

void GlobalShortcuts::setActions(const std::map<GlobalHotkeyAction, std::function<void()>> &actions)
{
    for (const auto &[action, start] : actions)
        m_actions[action] = start;
    enableActions();
}

void GlobalShortcuts::handle(GlobalHotkeyAction action) const
{
    RuntimeLogger::log(QStringLiteral("hotkey pressed action=") + rawValue(action));
    m_actions.at(action)();
}

void GlobalShortcuts::suspend(GlobalHotkeySuspensionReason reason, const std::set<GlobalHotkeyAction> &preserved)
{
    m_preservedByReason[reason] = preserved;
    enableActions();
}

void GlobalShortcuts::resume(GlobalHotkeySuspensionReason reason)
{
    m_preservedByReason.erase(reason);
    enableActions();
}

void GlobalShortcuts::enableActions()
{
    std::set<GlobalHotkeyAction> enabled;
    for (const auto &[action, start] : m_actions)
        enabled.insert(action);
    for (const auto &[reason, preserved] : m_preservedByReason)
        std::erase_if(enabled, [&](GlobalHotkeyAction action) { return !preserved.contains(action); });
    m_manager.setEnabledActions(enabled);
}

}
