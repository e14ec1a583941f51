#include "Controller/AppDelegate.h"

#include "Controller/AppController.h"
#include "Desktop/Notification.h"
#include "Preferences/PreferencesStore.h"
#include "Session/DebugAutomation.h"
#include "Session/InstanceLock.h"
#include "Session/TerminationSignals.h"
#include "Shell/Bundle/AppBundle.h"
#include "Shell/Bundle/AppIconImage.h"
#include "Shell/Log/RuntimeLogger.h"
#include "Shell/Texts/LocalizationStore.h"

#include <QApplication>
#include <QSessionManager>
#include <QTimer>

#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <thread>

namespace duzedi {

namespace {

using namespace std::chrono_literals;

/// All pictures are saved by now, but threads are waited for without limit. One that reads from a disk that doesn't
/// answer would keep the program alive, and the next one from starting.
void endAtTheLatestAfter(std::chrono::seconds patience)
{
    std::thread([patience] {
        std::this_thread::sleep_for(patience);
        std::_Exit(0);
    }).detach();
}

/// To a user who started the program from the desktop's list, where nobody sees what it prints.
void tellThatItRuns()
{
    const AppPreferences preferences = PreferencesStore(UserDefaults::standard()).load();
    LocalizationStore::shared().apply(preferences.appLanguage);
    showNotification(text(L10nKey::alreadyRunning),
                     text(L10nKey::actionScreenshot) + QStringLiteral(": ")
                         + preferences.screenshotHotkey.displayValue() + QStringLiteral(" · ")
                         + text(L10nKey::actionOpenAppPanel) + QStringLiteral(": ")
                         + preferences.appPanelHotkey.displayValue());
}

}

AppDelegate::AppDelegate() = default;
AppDelegate::~AppDelegate() = default;

int AppDelegate::run()
{
    RuntimeLogger::log(QStringLiteral("applicationDidFinishLaunching begin"));
    // Kept until the process ends: what it still writes then must not meet a successor.
    static const InstanceLock lock(AppBundle::main().executable);
    if (lock.isTaken()) {
        RuntimeLogger::log(QStringLiteral("duplicate instance detected; terminating current process"));
        std::fputs("Ruzidizo is already running.\n", stderr);
        tellThatItRuns();
        applicationWillTerminate();
        return 0;
    }

    qApp->installEventFilter(this);
    const TerminationSignals signals;
    connect(&signals, &TerminationSignals::received, qApp, [] { QCoreApplication::exit(0); });
    // Whether the program starts with the session is the user's choice, not the session manager's memory.
    connect(qApp, &QGuiApplication::saveStateRequest, this,
            [](QSessionManager &session) { session.setRestartHint(QSessionManager::RestartNever); });

    // From inside the loop, so that the program can also be ended while it starts.
    QTimer::singleShot(0, this, &AppDelegate::applicationDidFinishLaunching);
    const int status = QApplication::exec();
    applicationWillTerminate();
    endAtTheLatestAfter(5s);
    return status;
}

/// The user or the session ends the program. Qt would first close the windows one by one, as if the user dropped what
/// is in them.
bool AppDelegate::eventFilter(QObject *watched, QEvent *event)
{
    if (watched != qApp || event->type() != QEvent::Quit)
        return false;
    QCoreApplication::exit(0);
    return true;
}

void AppDelegate::applicationDidFinishLaunching()
{
    const QIcon icon = AppIconImage::standard();
    QApplication::setWindowIcon(icon);
    RuntimeLogger::log(icon.isNull() ? QStringLiteral("failed to load app icon resource")
                                     : QStringLiteral("loaded app icon"));
    // The program lives in the status bar, without a place of its own among the running ones.
    RuntimeLogger::log(QStringLiteral("set activation policy to accessory"));
    m_controller = std::make_unique<AppController>();
    if (AppBundle::main().bypassesScreenRecordingPermission())
        startDebugAutomation();
    RuntimeLogger::log(QStringLiteral("applicationDidFinishLaunching complete; log file: ")
                       + RuntimeLogger::latestLogFile());
}

void AppDelegate::startDebugAutomation()
{
    m_debugAutomation = std::make_unique<DebugAutomation>();
    RuntimeLogger::log(m_debugAutomation->isRegistered()
                           ? QStringLiteral("debug automation enabled notifications registered")
                           : QStringLiteral("debug automation failed error=no session bus"));
    const auto perform = [this](const QString &action) {
        RuntimeLogger::log(QStringLiteral("debug automation received ") + action);
        if (action == QStringLiteral("startScreenshot"))
            m_controller->startScreenshot();
        else if (action == QStringLiteral("openSettings"))
            m_controller->openSettings();
    };
    connect(m_debugAutomation.get(), &DebugAutomation::received, m_controller.get(), perform, Qt::QueuedConnection);
}

void AppDelegate::applicationWillTerminate()
{
    RuntimeLogger::log(QStringLiteral("applicationWillTerminate"));
    m_debugAutomation.reset();
    if (m_controller)
        m_controller->tearDown();
}

}
