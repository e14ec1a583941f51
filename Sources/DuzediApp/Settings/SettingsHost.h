#pragma once

#include "Preferences/AppPreferences.h"
#include "Shell/Permissions/PermissionService.h"

#include <cstdint>
#include <functional>
#include <optional>

namespace duzedi {

class HotkeyRegistry;

/// How things stand with newer versions of the program.
struct UpdateState {
    QString title;
    QString detail;
    std::optional<QString> latestVersion;
    std::optional<QString> installedVersion; // by the last update
    bool isWorking = false;
    std::optional<double> progress; // from 0 to 1, once it is known
    std::optional<std::int64_t> downloadedBytes; // while there is a download
    std::optional<std::int64_t> totalBytes;
    bool canCheck = false;
    bool canInstall = false;
};

/// What the settings show of the program, and what they ask of it. All on the main thread.
/// After any change of what is shown here, call `SettingsWindow::refresh` or
/// `refreshLibrary`.
struct SettingsHost {
    HotkeyRegistry &hotkeys;

    std::function<AppPreferences()> preferences;
    /// False when the change couldn't be saved. The user knows by then.
    std::function<bool(const std::function<void(AppPreferences &)> &edit)> updatePreferences;

    std::function<void(bool)> setLaunchAtLoginEnabled;
    std::function<bool()> desktopIconsHidden;
    std::function<void(bool)> setDesktopIconsHidden;
    /// The global shortcuts rest while a new one is recorded.
    std::function<void(bool)> setGlobalHotkeysSuspended;

    std::function<AppPermissionSnapshot()> permissions;
    std::function<void()> refreshPermissions;
    std::function<void(AppPermission)> performPermissionAction;

    /// Answers later with the space that the library takes, in bytes.
    std::function<void(std::function<void(std::int64_t)>)> measureLibrary;
    /// Answers later with the number of removed items.
    std::function<void(std::function<void(int)>)> cleanUpLibrary;

    /// Without it the settings don't speak of updates.
    std::function<UpdateState()> updates;
    std::function<void()> checkForUpdates;
    std::function<void()> installUpdate;

    std::function<void()> quit;
};

}
