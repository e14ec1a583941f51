#pragma once

#include "Controller/ErrorPresenter.h"
#include "Controller/GlobalShortcuts.h"
#include "Controller/VisualMemoryLibrary.h"
#include "Preferences/AppPreferences.h"
#include "Preferences/PreferencesStore.h"
#include "Shell/Permissions/PermissionService.h"
#include "Shell/Session/LaunchAtLoginService.h"
#include "Values/AppViewState.h"

#include <QObject>

#include <functional>

namespace duzedi {

/// The hub that every action of the user reaches. It owns the services and one flow for each feature, publishes what
/// windows show, and hands everything on. There is one; it starts the program's work when it is made.
class AppController : public QObject {
    Q_OBJECT

public:
    AppController();
    ~AppController() override;
    /// Ends everything that would outlive the program. Nothing may be started afterwards.
    void tearDown();

    [[nodiscard]] AppViewState state() const { return m_state; }
    void setState(AppViewState state);

    [[nodiscard]] const AppPreferences &preferences() const { return m_preferences; }
    /// The one way to change the preferences. The change is saved, then published and applied everywhere. When it can't
    /// be saved it isn't taken over: the user is told, and the answer is false.
    bool updatePreferences(const std::function<void(AppPreferences &)> &edit);
    void setLaunchAtLoginEnabled(bool enabled);

    [[nodiscard]] GlobalShortcuts &shortcuts() { return m_shortcuts; }
    [[nodiscard]] VisualMemoryLibrary &library() { return m_library; }

    [[nodiscard]] AppPermissionSnapshot permissionSnapshot() const { return m_permissionSnapshot; }
    /// Asks for a missing permission; where that doesn't help, or it is there, opens the desktop's settings.
    void performPermissionAction(AppPermission permission);

    /// What the program last had to say about an action.
    [[nodiscard]] const QString &lastMessage() const { return m_lastMessage; }
    void setLastMessage(const QString &message);
    /// Tells the user of a failure, in words that say what to do.
    void showError(const QString &message);

Q_SIGNALS:
    void stateChanged();
    void preferencesChanged();
    void permissionSnapshotChanged();
    void lastMessageChanged();

private:
    void applyPreferences(const AppPreferences &before);
    void refreshPermissionSnapshot();

    PreferencesStore m_preferencesStore{UserDefaults::standard()};
    AppPreferences m_preferences;
    PermissionService m_permissionService;
    LaunchAtLoginService m_launchAtLoginService;
    ErrorPresenter m_errorPresenter;

    VisualMemoryLibrary m_library;
    GlobalShortcuts m_shortcuts;

    AppViewState m_state = AppViewState::idle;
    AppPermissionSnapshot m_permissionSnapshot;
    QString m_lastMessage;
};

}
