#pragma once

#include "Hotkeys/HotkeyRegistry.h"
#include "Preferences/AppPreferences.h"

#include <QTimer>

#include <functional>
#include <map>
#include <set>

class QWidget;

namespace duzedi {

/// Whether the global shortcuts act while a window of ours is the active one.
enum class HotkeyWindowRule {
    unlessTyping, // not while a text in it is being edited
    always,
    never,
};

/// Keeps the shortcuts of the preferences registered and hands each press on. At first none is enabled. Those that
/// another program has are taken as soon as it gives them back.
class HotkeyManager {
    Q_DISABLE_COPY_MOVE(HotkeyManager)

public:
    struct Host {
        std::function<void(GlobalHotkeyAction)> handleHotkey;
        std::function<void()> handlePinnedScreenshotEscape;
        std::function<HotkeyWindowRule(const QWidget &activeWindow)> windowRule;
        /// The shortcuts that another program has, as people read them. Called with each change.
        std::function<void(const QStringList &)> takenChanged = [](const QStringList &) {};
    };

    HotkeyManager(HotkeyRegistry &registry, Host host, const AppPreferences &preferences);

    /// Registers what has changed, and tries again what was refused.
    void reload(const AppPreferences &preferences);
    /// All others are left to other programs.
    void setEnabledActions(const std::set<GlobalHotkeyAction> &actions);
    /// Escape everywhere, for closing pinned screenshots. Nothing else touches it.
    void setPinnedScreenshotEscapeEnabled(bool enabled);
    void tearDown();

private:
    struct Registration {
        HotkeyConfiguration hotkey;
        HotkeyHandle handle;
    };

    [[nodiscard]] std::vector<GlobalHotkeyAction> dropOutdated();
    void registerActions(const std::vector<GlobalHotkeyAction> &actions);
    void retryTaken();
    void followTaken();
    [[nodiscard]] bool shouldDispatchHotkey() const;

    HotkeyRegistry &m_registry;
    Host m_host;
    AppPreferences m_preferences;
    std::set<GlobalHotkeyAction> m_enabledActions;
    std::map<GlobalHotkeyAction, Registration> m_registrations;
    std::set<GlobalHotkeyAction> m_taken; // by another program, as far as is known of those that aren't enabled now
    QStringList m_toldTaken;
    QTimer m_retry;
    HotkeyHandle m_pinnedScreenshotEscape;
};

}
