#include "Controller/SettingsFlow.h"

#include "Capture/DesktopVisibilityController.h"
#include "Controller/AppController.h"
#include "Settings/SettingsHost.h"
#include "Settings/SettingsWindow.h"
#include "Shell/Log/RuntimeLogger.h"

#include <QApplication>

#include <algorithm>
#include <utility>

namespace duzedi {

namespace {

bool isSelecting(AppViewState state)
{
    return state == AppViewState::selectingScreenshotRegion || state == AppViewState::capturingSuperScreenshot
        || state == AppViewState::selectingLongshotWindow || state == AppViewState::selectingGifRegion
        || state == AppViewState::selectingGifWindow;
}

UpdateState updateState(const AppUpdater &updater)
{
    const UpdaterStatus &status = updater.status();
    UpdateState state;
    state.title = status.title();
    state.detail = status.detail();
    state.latestVersion = status.latestVersion;
    state.installedVersion = status.installedVersion;
    state.isWorking = status.isWorking();
    if (status.phase == UpdaterStatus::Phase::downloading) {
        state.progress = status.progress.fraction();
        state.downloadedBytes = status.progress.downloadedByteCount;
        state.totalBytes = status.progress.totalByteCount;
    }
    state.canCheck = updater.canCheck();
    state.canInstall = updater.canInstall();
    return state;
}

}

SettingsFlow::SettingsFlow(AppController &controller, DesktopVisibilityController &desktop, PinnedWindows &pins)
    : m_controller(controller)
    , m_desktop(desktop)
    , m_pins(pins)
{
    connect(&controller, &AppController::stateChanged, this, &SettingsFlow::makeWay);
}

SettingsFlow::~SettingsFlow() = default;

void SettingsFlow::open(std::optional<SettingsCardKind> card)
{
    RuntimeLogger::log(QStringLiteral("openSettings"));
    m_isAside = false;
    if (!m_window) {
        m_window = std::make_unique<SettingsWindow>(host());
        const auto refresh = [this] { m_window->refresh(); };
        connect(&m_controller, &AppController::preferencesChanged, m_window.get(), refresh);
        connect(&m_controller, &AppController::permissionSnapshotChanged, m_window.get(), refresh);
        connect(&m_controller, &AppController::stateChanged, m_window.get(), refresh); // captures hide desktop icons
        connect(&m_controller.updates(), &UpdateFlow::statusChanged, m_window.get(), refresh);
        connect(&m_controller.library(), &VisualMemoryLibrary::itemsChanged, m_window.get(),
                &SettingsWindow::refreshLibrary);
    }
    if (card)
        m_window->open(*card);
    else
        m_window->open();
}

void SettingsFlow::tearDown()
{
    m_window.reset();
}

SettingsHost SettingsFlow::host()
{
    GlobalShortcuts &shortcuts = m_controller.shortcuts();
    VisualMemoryLibrary &library = m_controller.library();
    SettingsHost host{.hotkeys = shortcuts.registry()};
    host.preferences = [this] { return m_controller.preferences(); };
    host.updatePreferences = [this](const auto &edit) { return m_controller.updatePreferences(edit); };
    host.setLaunchAtLoginEnabled = [this](bool enabled) {
        m_controller.setLaunchAtLoginEnabled(enabled);
        m_window->refresh();
    };
    host.desktopIconsHidden = [this] { return m_desktop.currentDesktopIconsState() == DesktopIconsState::hidden; };
    host.setDesktopIconsHidden = [this](bool hidden) {
        m_desktop.setDesktopIconsState(hidden ? DesktopIconsState::hidden : DesktopIconsState::visible);
        m_window->refresh();
    };
    host.setGlobalHotkeysSuspended = [this, &shortcuts](bool suspended) {
        if (suspended)
            shortcuts.suspend(GlobalHotkeySuspensionReason::recording);
        else
            shortcuts.resume(GlobalHotkeySuspensionReason::recording);
        m_pins.update(); // Escape may belong to them
    };
    host.permissions = [this] { return m_controller.permissionSnapshot(); };
    host.refreshPermissions = [this] { m_controller.refreshPermissionSnapshot(); };
    host.performPermissionAction = [this](AppPermission permission) {
        m_controller.performPermissionAction(permission);
    };
    host.measureLibrary = [&library](const auto &done) { library.measure(done); };
    host.cleanUpLibrary = [this, &library](const auto &done) {
        library.cleanUp(m_controller.preferences(), [&library, done, before = library.items().size()] {
            done(static_cast<int>(std::max<qsizetype>(0, before - library.items().size())));
        });
    };
    UpdateFlow &updates = m_controller.updates();
    host.updates = [&updates] { return updateState(updates.updater()); };
    host.checkForUpdates = [&updates] { updates.checkForUpdates(); };
    host.installUpdate = [&updates] { updates.installUpdate(); };
    host.quit = &QCoreApplication::quit;
    return host;
}

void SettingsFlow::makeWay()
{
    const AppViewState state = m_controller.activities().state();
    if (isSelecting(state) && m_window && m_window->isVisible()) {
        m_isAside = true;
        m_window->stepAside();
    } else if (countsAsIdle(state) && std::exchange(m_isAside, false)) {
        m_window->comeBack();
    }
}

}
