// Shows the settings with preferences that nobody keeps, to be changed while working on them:
//     build/dev/Tests/settings-gallery [light|dark] [language] [card]
#include "Glass/GlassAppearance.h"
#include "Hotkeys/HotkeyRegistry.h"
#include "Settings/SettingsWindow.h"
#include "Shell/Texts/LocalizationStore.h"

#include <QApplication>
#include <QElapsedTimer>
#include <QTimer>

#include <cstdio>

using namespace duzedi;

int main(int argc, char **argv)
{
    QApplication application(argc, argv);
    QApplication::setApplicationName("ruzidizo");
    const QStringList arguments = application.arguments();
    AppPreferences preferences;
    preferences.visualAppearanceMode =
        fromRawValue<VisualAppearanceMode>(arguments.value(1)).value_or(VisualAppearanceMode::system);
    preferences.appLanguage = fromRawValue<AppLanguage>(arguments.value(2)).value_or(AppLanguage::system);
    GlassAppearance::shared().install();
    const auto apply = [&] {
        GlassAppearance::shared().setMode(preferences.visualAppearanceMode);
        LocalizationStore::shared().apply(preferences.appLanguage);
    };
    apply();

    HotkeyRegistry hotkeys;
    AppPermissionSnapshot permissions{true, false};
    bool iconsHidden = false;
    std::unique_ptr<SettingsWindow> window;
    SettingsHost host{.hotkeys = hotkeys};
    host.preferences = [&] { return preferences; };
    host.updatePreferences = [&](const auto &edit) {
        edit(preferences);
        apply();
        window->refresh();
        return true;
    };
    host.setLaunchAtLoginEnabled = [&](bool enabled) { preferences.launchAtLoginEnabled = enabled; };
    host.desktopIconsHidden = [&] { return iconsHidden; };
    host.setDesktopIconsHidden = [&](bool hidden) { iconsHidden = hidden; };
    host.setGlobalHotkeysSuspended = [](bool) {};
    host.permissions = [&] { return permissions; };
    host.refreshPermissions = [] {};
    host.performPermissionAction = [&](AppPermission) {
        permissions.accessibilityGranted = true;
        window->refresh();
    };
    host.measureLibrary = [](const auto &done) { done(1'234'567'890); };
    host.cleanUpLibrary = [](const auto &done) { done(3); };
    UpdateState update{.title = "Ruzidizo 2.0 is available", .detail = "It is faster.", .latestVersion = "2.0"};
    update.canCheck = update.canInstall = true;
    host.updates = [&] { return update; };
    host.checkForUpdates = [] {};
    host.installUpdate = [&] {
        update.isWorking = true;
        update.canCheck = update.canInstall = false;
        update.progress = 0.4;
        update.downloadedBytes = 12'300'000;
        update.totalBytes = 30'000'000;
        window->refresh();
    };
    host.quit = &QApplication::quit;

    QElapsedTimer timer;
    timer.start();
    window = std::make_unique<SettingsWindow>(host);
    if (const auto card = fromRawValue<SettingsCardKind>(arguments.value(3)))
        window->open(*card);
    else
        window->open();
    QTimer::singleShot(0, window.get(), [&] {
        std::printf("opened in %lld ms\n", static_cast<long long>(timer.elapsed()));
        std::fflush(stdout);
    });
    QApplication::setQuitOnLastWindowClosed(false);
    const int status = QApplication::exec();
    window.reset();
    return status;
}
