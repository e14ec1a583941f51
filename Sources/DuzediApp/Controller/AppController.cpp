#include "Controller/AppController.h"

#include "Controller/AppDelegate.h"
#include "Controller/WelcomeWindow.h"
#include "Desktop/FileManager.h"
#include "Desktop/Notification.h"
#include "Glass/GlassAppearance.h"
#include "Preferences/Retention.h"
#include "Recognition/TextRecognition.h"
#include "Screen/ScreenGrabber.h"
#include "Shell/Hotkeys/HotkeyFields.h"
#include "Shell/Log/RuntimeLogger.h"
#include "Shell/Texts/LocalizationStore.h"
#include "Threads/Background.h"
#include "Threads/SpareMemory.h"

#include <QApplication>
#include <QTimer>
#include <QWindow>

#include <algorithm>

namespace duzedi {

using namespace std::chrono_literals;

namespace {

bool differInShortcuts(const AppPreferences &a, const AppPreferences &b)
{
    const auto actions = allCases<GlobalHotkeyAction>();
    return std::any_of(actions.begin(), actions.end(),
                       [&](GlobalHotkeyAction action) { return a.*hotkeyField(action) != b.*hotkeyField(action); });
}

bool isTakingScreenshot(AppViewState state)
{
    return state == AppViewState::selectingScreenshotRegion || state == AppViewState::takingScreenshot
        || state == AppViewState::editingScreenshot || state == AppViewState::exportingScreenshot;
}

/// One that can't be read may be full.
bool hasLibrary()
{
    const VisualMemoryResult library = VisualMemoryStore().load();
    return library.failure || !library.items.isEmpty();
}

}

AppController::AppController()
    : AppController(PreferencesStore(UserDefaults::standard()).loadUpToDate(hasLibrary))
{
}

AppController::AppController(const StoredPreferences &stored)
    : m_preferences(stored.preferences)
    , m_shortcuts(m_preferences)
    , m_desktopVisibility(DesktopVisibilitySystem::ofThisDesktop(UserDefaults::standard()), UserDefaults::standard())
    , m_takenShortcuts([this](const QString &message) { showTakenShortcuts(message); })
{
    RuntimeLogger::configure(m_preferences);
    GlassAppearance::shared().setMode(m_preferences.visualAppearanceMode);
    if (stored.isRetentionKnown)
        m_library.cleanUp(m_preferences);
    else
        m_library.load();
    if (stored.isDamaged) // the program starts with the session or not as before
        RuntimeLogger::log(QStringLiteral("preferences can't be read; using the defaults"));
    else
        m_launchAtLoginService.sync(m_preferences.launchAtLoginEnabled);
    LocalizationStore::shared().apply(m_preferences.appLanguage);
    followLanguage(
        this, [] { setInterfaceLanguageToRecognize(rawValue(LocalizationStore::shared().resolvedAppLanguage())); });
    refreshPermissionSnapshot();
    connectFlows();
    connectShortcuts();
    m_cards.recoverFiles();
    QTimer::singleShot(0, this, [this] { m_recordings.recoverRecordings(); });
    QTimer::singleShot(700ms, this, &AppController::greet);
}

AppController::~AppController()
{
    m_activities.setChanged([] {});
    setMissingFileManagerHandler({});
}

void AppController::tearDown()
{
    RuntimeLogger::log(QStringLiteral("tearDown"));
    m_isEnding = true;
    m_shortcuts.tearDown();
    m_selectionCoordinator.closeActiveSelection(QStringLiteral("selection cancelled reason=tearDown"));
    m_longshots.tearDown();
    m_recordings.tearDown();
    finishBackgroundWork(5s);
    m_editing.keepAsCard();
    finishBackgroundWork(5s);
    m_cards.tearDown();
    m_pins.tearDown();
    m_settings.tearDown();
    m_updates.tearDown();
    m_libraryFlow.tearDown();
    delete m_welcomeWindow;
}

void AppController::connectFlows()
{
    m_activities.setChanged([this] { showState(); });
    m_cards.onPin = [this](const FloatingThumbnailItem &card) { m_pins.pinCard(card); };
    m_cards.onAnnotate = [this](const FloatingThumbnailItem &item) { m_editing.annotate(item); };
    m_pins.onAnnotate = [this](PinnedWindows::Pin &pin) { m_editing.annotate(pin); };
    connect(&m_library, &VisualMemoryLibrary::itemsChanged, &m_statusBar, &StatusBarController::refreshItems);
    connect(&m_statusBar, &StatusBarController::popoverFrameChanged, this,
            [this](const Rect &menu) { m_cards.keepClearOf(menu); });
    connect(&m_updates, &UpdateFlow::restartDue, this, [this] {
        if (m_pins.isEmpty())
            QCoreApplication::exit(AppDelegate::restartStatus);
    });
    setMissingFileManagerHandler([this](const QUrl &file) {
        showError(LocalizationStore::shared().format(L10nKey::messageNoFileManager, {file.toLocalFile()}));
    });
}

void AppController::connectShortcuts()
{
    m_shortcuts.setTakenChanged([this](const QStringList &shortcuts) { m_takenShortcuts.update(shortcuts); });
    m_shortcuts.setActions(shortcutActions(actions()));
}

/// What the user can start, wherever it is offered: the shortcuts and the menus have the same table.
ProgramActions AppController::actions()
{
    using Menu = StatusBarContextMenuAction;
    ProgramActions result{
        {.start =
             [this] {
                 if (countsAsIdle(state()) || state() == AppViewState::permissionRequired)
                     m_statusBar.togglePopover();
             },
         .shortcut = GlobalHotkeyAction::appPanel},
        {.start = [this] { m_activities.stopRecording(); }, .menu = Menu::stopActiveOperation},
        {.start = [this] { openDefaultDirectory(); }, .menu = Menu::openDefaultDirectory},
        {.start = [this] { openSettings(); }, .menu = Menu::openSettings},
        {.start =
             [this] {
                 m_updates.checkForUpdates();
                 openSettings(SettingsCardKind::updates); // where the answer is seen
             },
         .menu = Menu::checkForUpdates},
        {.start = [this] { m_statusBar.closePopover([this] { m_libraryFlow.openVisualLibrary(); }); },
         .shortcut = GlobalHotkeyAction::visualLibrary,
         .menu = Menu::openVisualLibrary},
        {.start = [] { QCoreApplication::quit(); }, .menu = Menu::quit},
    };
    for (const ProgramActions &flow : {m_screenshots.actions(), m_longshots.actions(), m_recordings.actions(),
                                       m_contexts.actions(), m_pins.actions()})
        result.insert(result.end(), flow.begin(), flow.end());
    return result;
}

/// It goes when another program gives them back, unless there was something else to say since.
void AppController::showTakenShortcuts(const QString &message)
{
    const QString before = std::exchange(m_takenShortcutsMessage, message);
    m_statusBar.setMessage(message);
    if (!message.isEmpty() || m_lastMessage == before)
        setLastMessage(message);
}

StatusBarHost AppController::statusBarHost()
{
    StatusBarHost host;
    host.state = [this] { return m_activities.iconState(); };
    host.preferences = [this] { return m_preferences; };
    host.visualMemoryItems = [this] { return m_library.items(); };
    host.canStartCaptureAction = [this] { return canStartCaptureAction(); };
    host.canCheckForUpdates = [this] { return m_updates.updater().canCheck(); };
    host.presentEditingWindowsIfNeeded = [this] { return m_editing.showWindow() || m_recordings.showWindows(); };
    host.actions = menuActions(actions());
    host.toggleFavorite = [this](const QString &id) { m_library.toggleFavorite(id); };
    host.togglePinned = [this](const QString &id) { m_library.togglePinned(id); };
    host.removeItem = [this](const QUrl &file) { m_exportRecords.deleteFile(file); };
    host.previewVideo = [this](const QUrl &file) { m_fileQuickLookPreviewer.preview(file); };
    host.annotateItem = [this](const VisualMemoryItem &item) { m_editing.annotate(item); };
    return host;
}

/// Once in a user's life the program says where it is; later it shows its menu.
void AppController::greet()
{
    const QString key = QStringLiteral("ruzidizo.didShowWelcomeWindow");
    if (!countsAsIdle(state()))
        return;
    if (UserDefaults::standard().boolean(key).value_or(false)) {
        const QWindowList windows = QGuiApplication::topLevelWindows();
        if (std::none_of(windows.begin(), windows.end(), [](const QWindow *window) { return window->isVisible(); }))
            m_statusBar.offerPopover();
        return;
    }
    UserDefaults::standard().set(key, true);
    m_welcomeWindow = new WelcomeWindow(m_preferences, !m_statusBar.isIconMissing());
    m_welcomeWindow->setAttribute(Qt::WA_DeleteOnClose);
    ScreenGrabber::neverCapture(m_welcomeWindow);
    connect(m_welcomeWindow, &WelcomeWindow::settingsChosen, this, [this] { openSettings(); });
    connect(m_welcomeWindow, &WelcomeWindow::quitChosen, qApp, &QCoreApplication::quit);
    m_welcomeWindow->show();
}

void AppController::prepareCapture(std::function<void()> begin)
{
    if (m_selectionCoordinator.isSelecting())
        RuntimeLogger::log(QStringLiteral("screenshot start ignored reason=activeSelection"));
    if (!canStartCaptureAction() || !ensurePermission())
        return;
    m_statusBar.closePopover([this, begin = std::move(begin)] {
        begin();
        delete m_welcomeWindow; // covered by now
    });
}

/// What runs now must not be disturbed. Only a screenshot that is being edited can wait, and what a context capture
/// still does in the background disturbs nobody. A GIF is recorded on while a screenshot is taken.
bool AppController::canStartCaptureAction() const
{
    const AppViewState state = m_activities.state();
    return !m_selectionCoordinator.isSelecting()
        && (countsAsIdle(state) || state == AppViewState::permissionRequired || state == AppViewState::editingScreenshot
            || state == AppViewState::capturingSuperScreenshot || state == AppViewState::recordingGif
            || state == AppViewState::pausedGif)
        && !m_recordings.isRecordingVideo();
}

bool AppController::ensurePermission()
{
    if (m_permissionService.hasScreenRecordingAccess()
        || m_permissionService.requestAccess(AppPermission::screenRecording))
        return true;
    refreshPermissionSnapshot();
    m_activities.rest(AppViewState::permissionRequired);
    showError(text(L10nKey::alertPermissionRequiredMessage));
    return false;
}

void AppController::openDefaultDirectory() const
{
    revealInFileManager(QUrl::fromLocalFile(m_preferences.exportDirectoryPath()));
}

void AppController::openSettings(std::optional<SettingsCardKind> card)
{
    m_statusBar.closePopover();
    if (m_welcomeWindow)
        m_welcomeWindow->close();
    m_settings.open(card);
}

void AppController::showState()
{
    const AppViewState icon = m_activities.iconState();
    if (icon != std::exchange(m_shownIcon, icon))
        m_statusBar.updateIcon(icon);
    const AppViewState state = m_activities.state();
    if (state == std::exchange(m_shownState, state))
        return;
    if (countsAsIdle(state))
        giveBackSpareMemory();
    m_statusBar.setPopoverPresentationSuppressed(isTakingScreenshot(state));
    m_cards.updatePresentation();
    m_pins.update();
    m_recordings.update();
    m_updates.update();
    Q_EMIT stateChanged();
}

bool AppController::updatePreferences(const std::function<void(AppPreferences &)> &edit)
{
    AppPreferences wanted = m_preferences;
    edit(wanted);
    if (wanted == m_preferences)
        return true;
    auto saved = m_preferencesStore.update(m_preferences, edit);
    if (!saved) {
        RuntimeLogger::log(QStringLiteral("preferences save failed error=") + saved.error().message);
        showError(text(L10nKey::messagePreferencesNotSaved));
        return false;
    }
    const AppPreferences before = std::exchange(m_preferences, *std::move(saved));
    applyPreferences(before);
    Q_EMIT preferencesChanged();
    return true;
}

void AppController::rememberInPreferences(const std::function<void(AppPreferences &)> &edit)
{
    if (m_preferencesStore.read().isDamaged) {
        edit(m_preferences);
        Q_EMIT preferencesChanged();
    } else {
        updatePreferences(edit);
    }
}

/// The order matters: a later step may log, or show texts, by what an earlier one has set.
void AppController::applyPreferences(const AppPreferences &before)
{
    if (before.saveLogsEnabled != m_preferences.saveLogsEnabled
        || before.logRetentionPeriod != m_preferences.logRetentionPeriod)
        RuntimeLogger::configure(m_preferences);
    if (before.appLanguage != m_preferences.appLanguage)
        LocalizationStore::shared().apply(m_preferences.appLanguage);
    GlassAppearance::shared().setMode(m_preferences.visualAppearanceMode);
    if (differInShortcuts(before, m_preferences))
        m_shortcuts.reload(m_preferences);
    if (before.floatingThumbnailPosition != m_preferences.floatingThumbnailPosition
        || before.floatingThumbnailDismissDelay != m_preferences.floatingThumbnailDismissDelay)
        m_cards.applyPreferences();
    m_cards.updatePresentation();
    m_pins.update();
    m_updates.update();
    if ((m_library.keepsEverything() || differInRetention(before, m_preferences))
        && m_preferencesStore.read().isRetentionKnown)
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
    if (m_isEnding) // no window of ours would stay
        showNotification(QStringLiteral("Ruzidizo"), message);
    else
        m_errorPresenter.show(message);
}

void AppController::setLastMessage(const QString &message)
{
    m_lastMessage = message;
    Q_EMIT lastMessageChanged();
}

}
