#pragma once

#include "Clipboard/Clipboard.h"
#include "Controller/ContextFlow.h"
#include "Controller/ErrorPresenter.h"
#include "Controller/ExportResults.h"
#include "Controller/FlowHost.h"
#include "Controller/GlobalShortcuts.h"
#include "Controller/LibraryFlow.h"
#include "Controller/LongshotFlow.h"
#include "Controller/PinnedWindows.h"
#include "Controller/RecordingFlow.h"
#include "Controller/RegionRequests.h"
#include "Controller/ScreenshotEditing.h"
#include "Controller/ScreenshotFlow.h"
#include "Controller/SettingsFlow.h"
#include "Controller/TakenShortcuts.h"
#include "Controller/ThumbnailCards.h"
#include "Controller/UpdateFlow.h"
#include "Exports/FileQuickLookPreviewer.h"
#include "Library/VisualMemoryLibrary.h"
#include "Menu/StatusBarController.h"
#include "Preferences/AppPreferences.h"
#include "Preferences/PreferencesStore.h"
#include "Selection/SelectionOverlayCoordinator.h"
#include "Shell/Permissions/PermissionService.h"
#include "Shell/Session/LaunchAtLoginService.h"
#include "Values/AppViewState.h"

#include <QObject>

#include <functional>

namespace duzedi {

class WelcomeWindow;

/// The hub that every action of the user reaches. It owns the services and one flow for each feature, publishes what
/// windows show, and hands everything on. There is one; it starts the program's work when it is made.
class AppController : public QObject, private FlowHost {
    Q_OBJECT

public:
    AppController();
    ~AppController() override;
    /// Ends everything that would outlive the program. Nothing may be started afterwards.
    void tearDown();

    [[nodiscard]] Activities &activities() override { return m_activities; }

    [[nodiscard]] const AppPreferences &preferences() const override { return m_preferences; }
    /// The one way for the user to change the preferences. The change is saved, then published and applied everywhere.
    /// When it can't be saved it isn't taken over: the user is told, and the answer is false.
    bool updatePreferences(const std::function<void(AppPreferences &)> &edit) override;
    /// Only until the program ends while the stored preferences can't be read: they aren't replaced behind the user's
    /// back.
    void rememberInPreferences(const std::function<void(AppPreferences &)> &edit) override;
    void setLaunchAtLoginEnabled(bool enabled);

    [[nodiscard]] GlobalShortcuts &shortcuts() { return m_shortcuts; }
    [[nodiscard]] VisualMemoryLibrary &library() { return m_library; }

    [[nodiscard]] UpdateFlow &updates() { return m_updates; }

    [[nodiscard]] bool canStartCaptureAction() const;
    void startScreenshot() { m_screenshots.startScreenshot(); }
    void openDefaultDirectory() const;
    /// With this card in sight, if one is named.
    void openSettings(std::optional<SettingsCardKind> card = {});

    [[nodiscard]] AppPermissionSnapshot permissionSnapshot() const { return m_permissionSnapshot; }
    void refreshPermissionSnapshot();
    /// Asks for a missing permission; where that doesn't help, or it is there, opens the desktop's settings.
    void performPermissionAction(AppPermission permission);

    /// What the program last had to say about an action.
    [[nodiscard]] const QString &lastMessage() const { return m_lastMessage; }
    void setLastMessage(const QString &message) override;
    /// Tells the user of a failure, in words that say what to do.
    void showError(const QString &message) override;

Q_SIGNALS:
    void stateChanged();
    void preferencesChanged();
    void permissionSnapshotChanged();
    void lastMessageChanged();

private:
    explicit AppController(const StoredPreferences &stored);
    void prepareCapture(std::function<void()> begin) override;
    [[nodiscard]] bool ensurePermission();
    [[nodiscard]] ProgramActions actions();
    [[nodiscard]] StatusBarHost statusBarHost();
    void connectShortcuts();
    void showState();
    void showTakenShortcuts(const QString &message);
    void connectFlows();
    void greet();
    void applyPreferences(const AppPreferences &before);

    Activities m_activities;
    AppViewState m_shownState = AppViewState::idle;
    AppViewState m_shownIcon = AppViewState::idle;
    AppPermissionSnapshot m_permissionSnapshot;
    QString m_lastMessage;
    bool m_isEnding = false;

    PreferencesStore m_preferencesStore{UserDefaults::standard()};
    AppPreferences m_preferences;
    PermissionService m_permissionService;
    LaunchAtLoginService m_launchAtLoginService;
    ErrorPresenter m_errorPresenter;

    VisualMemoryLibrary m_library;
    GlobalShortcuts m_shortcuts;

    Clipboard m_clipboard;
    FileQuickLookPreviewer m_fileQuickLookPreviewer;
    SelectionOverlayCoordinator m_selectionCoordinator{m_shortcuts.registry(), m_clipboard};
    DesktopVisibilityController m_desktopVisibility;
    RegionRequests m_regions{*this, m_selectionCoordinator, m_desktopVisibility};

    ExportRecords m_exportRecords{*this, m_library};
    ThumbnailCards m_cards{*this, m_exportRecords, m_clipboard};
    ExportResults m_exportResults{*this, m_exportRecords, m_cards};
    PinnedWindows m_pins{*this, {m_clipboard, m_shortcuts, m_exportRecords, m_cards}};
    ScreenshotEditing m_editing{*this, {m_clipboard, m_shortcuts, m_exportResults, m_cards, m_pins}};
    ScreenshotFlow m_screenshots{*this, m_regions, m_editing, m_cards};
    RecordingFlow m_recordings{*this, {m_regions, m_editing, m_exportResults, m_clipboard}};
    LongshotFlow m_longshots{*this, {m_regions, m_editing, m_exportResults, m_cards}};
    ContextFlow m_contexts{*this, m_regions, m_library};
    UpdateFlow m_updates{*this, AppUpdater::Installation::ofThisProgram(), UserDefaults::standard()};
    SettingsFlow m_settings{*this, m_desktopVisibility, m_pins};
    LibraryFlow m_libraryFlow{*this, {m_library, m_clipboard, m_fileQuickLookPreviewer, m_exportRecords, m_editing}};
    StatusBarController m_statusBar{statusBarHost(), m_clipboard};
    TakenShortcuts m_takenShortcuts;
    QString m_takenShortcutsMessage;
    QPointer<WelcomeWindow> m_welcomeWindow;
};

}
