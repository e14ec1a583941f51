#pragma once

#include "Hotkeys/HotkeyRegistry.h"
#include "Preferences/AppPreferences.h"

#include <functional>
#include <map>
#include <optional>
#include <set>

class QWidget;

namespace duzedi {

/// Whether the global shortcuts act while a window of ours is the active one.
enum class HotkeyWindowRule {
    unlessTyping, // not while a text in it is being edited
    always,
    never,
};

/// Keeps the shortcuts of the preferences registered and hands each press on.
class HotkeyManager {
    Q_DISABLE_COPY_MOVE(HotkeyManager)

public:
    struct Host {
        std::function<void(GlobalHotkeyAction)> handleHotkey;
        std::function<void()> handlePinnedScreenshotEscape;
        std::function<HotkeyWindowRule(const QWidget &activeWindow)> windowRule;
    };

    HotkeyManager(HotkeyRegistry &registry, Host host, const AppPreferences &preferences);

    /// Registers what has changed, and tries again what was refused.
    void reload(const AppPreferences &preferences);
    /// Suspends every shortcut but the preserved ones, until it is called with false.
    void setSuspended(bool suspended, const std::set<GlobalHotkeyAction> &preserved = {});
    /// Escape everywhere, for closing pinned screenshots. Neither reloading nor suspending touches it.
    void setPinnedScreenshotEscapeEnabled(bool enabled);
    void tearDown();

private:
    struct Registration {
        HotkeyConfiguration hotkey;
        HotkeyHandle handle;
    };

    [[nodiscard]] std::vector<GlobalHotkeyAction> dropOutdated();
    void registerActions(const std::vector<GlobalHotkeyAction> &actions);
    [[nodiscard]] bool shouldDispatchHotkey() const;

    HotkeyRegistry &m_registry;
    Host m_host;
    AppPreferences m_preferences;
    std::optional<std::set<GlobalHotkeyAction>> m_enabledActions; // nothing: all
    std::map<GlobalHotkeyAction, Registration> m_registrations;
    HotkeyHandle m_pinnedScreenshotEscape;
};

}
