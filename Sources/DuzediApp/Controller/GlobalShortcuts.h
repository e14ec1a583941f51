#pragma once

#include "Hotkeys/HotkeyRegistry.h"
#include "Shell/Hotkeys/HotkeyManager.h"

#include <functional>
#include <map>
#include <set>

namespace duzedi {

/// Why the global shortcuts rest: the settings record a new one, or the editor has the keyboard.
enum class GlobalHotkeySuspensionReason { recording, screenshotEditor };

/// The shortcuts that work everywhere, and the actions that they start.
class GlobalShortcuts {
public:
    explicit GlobalShortcuts(const AppPreferences &preferences);

    /// What shortcuts do. One without an action is left to the user's other programs.
    void setActions(const std::map<GlobalHotkeyAction, std::function<void()>> &actions);
    [[nodiscard]] HotkeyRegistry &registry() { return m_registry; }
    void reload(const AppPreferences &preferences) { m_manager.reload(preferences); }

    /// Suspends all shortcuts but those that every present reason preserves.
    void suspend(GlobalHotkeySuspensionReason reason, const std::set<GlobalHotkeyAction> &preserved = {});
    void resume(GlobalHotkeySuspensionReason reason);
    [[nodiscard]] bool isSuspended() const { return !m_preservedByReason.empty(); }

    /// Called with each change of the shortcuts that another program has.
    void setTakenChanged(std::function<void(const QStringList &)> report) { m_takenChanged = std::move(report); }

    /// What Escape does, wherever the user is, while it is enabled.
    void setPinnedScreenshotEscape(std::function<void()> action) { m_pinnedScreenshotEscape = std::move(action); }
    void setPinnedScreenshotEscapeEnabled(bool enabled) { m_manager.setPinnedScreenshotEscapeEnabled(enabled); }

    void tearDown() { m_manager.tearDown(); }

private:
    void enableActions();
    void handle(GlobalHotkeyAction action) const;

    std::map<GlobalHotkeyAction, std::function<void()>> m_actions;
    std::function<void()> m_pinnedScreenshotEscape;
    std::function<void(const QStringList &)> m_takenChanged = [](const QStringList &) {};
    std::map<GlobalHotkeySuspensionReason, std::set<GlobalHotkeyAction>> m_preservedByReason;
    HotkeyRegistry m_registry;
    HotkeyManager m_manager;
};

}
