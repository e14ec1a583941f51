#pragma once

#include "Hotkeys/HotkeyRegistry.h"
#include "Settings/SettingsWindow.h"

namespace duzedi::testing {

/// The settings of a program that keeps its preferences in memory.
struct Settings {
    AppPreferences preferences;
    int saves = 0;
    bool canSave = true;
    bool hotkeysRest = false;
    HotkeyRegistry registry;
    SettingsWindow window{host()};

    SettingsHost host()
    {
        SettingsHost host{.hotkeys = registry};
        host.preferences = [this] { return preferences; };
        host.updatePreferences = [this](const auto &edit) {
            if (!canSave)
                return false;
            edit(preferences);
            ++saves;
            window.refresh();
            return true;
        };
        host.setLaunchAtLoginEnabled = [this](bool isOn) {
            preferences.launchAtLoginEnabled = isOn;
            window.refresh();
        };
        host.desktopIconsHidden = [] { return false; };
        host.setDesktopIconsHidden = [](bool) {};
        host.setGlobalHotkeysSuspended = [this](bool rest) { hotkeysRest = rest; };
        host.permissions = [] { return AppPermissionSnapshot(); };
        host.refreshPermissions = [] {};
        host.performPermissionAction = [](AppPermission) {};
        host.measureLibrary = [](const auto &) {};
        host.cleanUpLibrary = [](const auto &) {};
        host.updates = [] { return UpdateState(); };
        host.checkForUpdates = host.installUpdate = host.quit = [] {};
        return host;
    }
};

}
