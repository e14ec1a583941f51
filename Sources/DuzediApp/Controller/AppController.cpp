#include "Controller/AppController.h"

#include "Shell/Hotkeys/HotkeyFields.h"
#include "Shell/Log/RuntimeLogger.h"
#include "Shell/Texts/LocalizationStore.h"

#include <algorithm>

namespace duzedi {

namespace {

bool differInShortcuts(const AppPreferences &a, const AppPreferences &b)
{
    const auto actions = allCases<GlobalHotkeyAction>();
    return std::any_of(actions.begin(), actions.end(),
                       [&](GlobalHotkeyAction action) { return a.*hotkeyField(action) != b.*hotkeyField(action); });
}

}

AppController::AppController()
    : m_preferences(m_preferencesStore.loadUpToDate())
    , m_shortcuts(m_preferences)
{
    RuntimeLogger::configure(m_preferences);
    if (m_preferencesStore.isDamaged()) {
        // What the user wants to keep isn't known: nothing is cleaned up until they change a preference.
        RuntimeLogger::log(QStringLiteral("preferences can't be read; using the defaults"));
        m_library.load();
    } else {
        m_library.cleanUp(m_preferences);
    }
    m_launchAtLoginService.sync(m_preferences.launchAtLoginEnabled);
    LocalizationStore::shared().apply(m_preferences.appLanguage);
    refreshPermissionSnapshot();
}

AppController::~AppController() = default;

void AppController::tearDown()
{
    RuntimeLogger::log(QStringLiteral("tearDown"));
    m_shortcuts.tearDown();
}

void AppController::setState(AppViewState state)
{
    if (state == m_state)
        return;
    m_state = state;
    Q_EMIT stateChanged();
}

bool AppController::updatePreferences(const std::function<void(AppPreferences &)> &edit)
{
    AppPreferences changed = m_preferences;
    edit(changed);
    if (changed == m_preferences)
        return true;
    if (const auto saved = m_preferencesStore.save(changed); !saved) {
        RuntimeLogger::log(QStringLiteral("preferences save failed error=") + saved.error().message);
        showError(text(L10nKey::messagePreferencesNotSaved));
        return false;
    }
    const AppPreferences before = std::exchange(m_preferences, std::move(changed));
    applyPreferences(before);
    Q_EMIT preferencesChanged();
    return true;
}

/// The order matters: a later step may log, or show texts, by what an earlier one has set.
void AppController::applyPreferences(const AppPreferences &before)
{
    if (before.saveLogsEnabled != m_preferences.saveLogsEnabled
        || before.logRetentionPeriod != m_preferences.logRetentionPeriod)
        RuntimeLogger::configure(m_preferences);
    if (before.appLanguage != m_preferences.appLanguage)
        LocalizationStore::shared().apply(m_preferences.appLanguage);
    if (differInShortcuts(before, m_preferences))
        m_shortcuts.reload(m_preferences);
    if (differInRetention(before, m_preferences))
        m_library.cleanUp(m_preferences);
}

void AppController::setLaunchAtLoginEnabled(bool enabled)
{
    const auto store = [this](bool value) {
        return updatePreferences([value](AppPreferences &preferences) { preferences.launchAtLoginEnabled = value; });
    };
    if (store(enabled) && !m_launchAtLoginService.sync(enabled)) {
        store(!enabled);
        showError(text(L10nKey::messageLaunchAtLoginUpdateFailed));
    }
}

void AppController::performPermissionAction(AppPermission permission)
{
    if (!m_permissionSnapshot.isGranted(permission)) {
        const bool isGrantedNow = m_permissionService.requestAccess(permission);
        refreshPermissionSnapshot();
        if (isGrantedNow)
            return;
    }
    m_permissionService.openPrivacySettings(permission);
}

void AppController::refreshPermissionSnapshot()
{
    const AppPermissionSnapshot snapshot = m_permissionService.snapshot();
    if (snapshot == m_permissionSnapshot)
        return;
    m_permissionSnapshot = snapshot;
    Q_EMIT permissionSnapshotChanged();
}

void AppController::showError(const QString &message)
{
    setLastMessage(message);
    m_errorPresenter.show(message);
}

void AppController::setLastMessage(const QString &message)
{
    m_lastMessage = message;
    Q_EMIT lastMessageChanged();
}

}
