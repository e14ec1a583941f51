#include "Controller/GlobalShortcuts.h"

#include "Menu/MainMenuPopover.h"
#include "Shell/Log/RuntimeLogger.h"

namespace duzedi {

namespace {

/// The menu is there to start things from, also while something is typed into its search field.
HotkeyWindowRule windowRule(const QWidget &activeWindow)
{
    return qobject_cast<const MainMenuPopover *>(&activeWindow) ? HotkeyWindowRule::always
                                                                : HotkeyWindowRule::unlessTyping;
}

}

GlobalShortcuts::GlobalShortcuts(const AppPreferences &preferences)
    : m_manager(m_registry,
                {.handleHotkey = [this](GlobalHotkeyAction action) { handle(action); },
                 .handlePinnedScreenshotEscape = [this] { m_pinnedScreenshotEscape(); },
                 .windowRule = &windowRule},
                preferences)
{
}

void GlobalShortcuts::setAction(GlobalHotkeyAction action, std::function<void()> start)
{
    m_actions[action] = std::move(start);
}

void GlobalShortcuts::handle(GlobalHotkeyAction action) const
{
    RuntimeLogger::log(QStringLiteral("hotkey pressed action=") + rawValue(action));
    if (const auto found = m_actions.find(action); found != m_actions.end())
        found->second();
}

void GlobalShortcuts::suspend(GlobalHotkeySuspensionReason reason, const std::set<GlobalHotkeyAction> &preserved)
{
    m_preservedByReason[reason] = preserved;
    applySuspension();
}

void GlobalShortcuts::resume(GlobalHotkeySuspensionReason reason)
{
    m_preservedByReason.erase(reason);
    applySuspension();
}

void GlobalShortcuts::applySuspension()
{
    if (m_preservedByReason.empty()) {
        m_manager.setSuspended(false);
        return;
    }
    auto preserved = m_preservedByReason.begin()->second;
    for (const auto &[reason, others] : m_preservedByReason)
        std::erase_if(preserved, [&](GlobalHotkeyAction action) { return !others.contains(action); });
    m_manager.setSuspended(true, preserved);
}

}
