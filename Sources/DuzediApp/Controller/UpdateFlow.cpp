#include "Controller/UpdateFlow.h"

#include "Preferences/AppPreferences.h"
#include "Shell/Log/RuntimeLogger.h"
#include "Updater/UpdateAvailableWindow.h"
#include "Windows/ProgramWindows.h"

#include <QApplication>

#include <chrono>
#include <utility>

namespace duzedi {

using namespace std::chrono_literals;
using Phase = UpdaterStatus::Phase;

namespace {

constexpr auto afterStart = 5s;
constexpr auto interval = 15min; // the clock on the wall counts, also while the computer sleeps
constexpr auto intervalUntilRestart = 5s;

/// Whether a window that nobody asked for would come in between.
bool isBusyWithWindow()
{
    return QApplication::activeWindow() || isFullScreen(activeWindow());
}

}

UpdateFlow::UpdateFlow(FlowHost &host, AppUpdater::Installation installation, UserDefaults &defaults, Clock now)
    : m_host(host)
    , m_now(std::move(now))
    , m_checks(defaults)
    , m_prompts(defaults)
    , m_updater(std::move(installation), defaults)
{
    connect(&m_updater, &AppUpdater::statusChanged, this, &UpdateFlow::followStatus);
    connect(&m_updater, &AppUpdater::installed, this, [this] {
        m_isInstalled = true;
        m_timer.start(intervalUntilRestart);
        update();
    });
    connect(&m_timer, &QTimer::timeout, this, [this] {
        if (!m_isInstalled)
            m_timer.setInterval(interval);
        update();
    });
    if (m_updater.canCheck())
        m_timer.start(afterStart);
}

UpdateFlow::~UpdateFlow()
{
    tearDown();
}

void UpdateFlow::tearDown()
{
    m_timer.stop();
    delete m_window;
}

void UpdateFlow::checkForUpdates()
{
    begin(Origin::manual);
}

void UpdateFlow::begin(Origin origin)
{
    if (!m_updater.checkForUpdates())
        return;
    m_origin = origin;
    m_checks.noteAttempt(m_now());
    RuntimeLogger::log(QStringLiteral("update check started automatic=")
                       + (origin == Origin::automatic ? QStringLiteral("true") : QStringLiteral("false")));
}

void UpdateFlow::update()
{
    const bool isAtRest =
        countsAsIdle(m_host.state()) && !QApplication::activeModalWidget() && !QApplication::activePopupWidget();
    if (m_isInstalled) {
        if (isAtRest)
            Q_EMIT restartDue();
        return;
    }
    if (m_updater.canCheck() && !m_window && m_host.preferences().automaticUpdateChecksEnabled
        && m_checks.isDue(m_now()))
        begin(Origin::automatic); // what it finds is offered then
    else if (isAtRest)
        offer();
}

void UpdateFlow::followStatus()
{
    const UpdaterStatus &status = m_updater.status();
    if (status.phase != Phase::awaitingInstall)
        m_question.reset();
    else if (!m_question)
        m_question.emplace();
    if (!status.isWorking()) {
        const auto origin = std::exchange(m_origin, std::nullopt);
        m_isAwaited = origin == Origin::manual;
        if (status.phase == Phase::error && origin == Origin::automatic)
            m_checks.noteFailure(m_now());
        if (status.phase == Phase::upToDate)
            closeWindow();
        if (origin)
            update();
    }
    Q_EMIT statusChanged();
}

void UpdateFlow::offer()
{
    const UpdaterStatus &status = m_updater.status();
    if (status.phase != Phase::updateAvailable)
        return;
    const QString version = status.latestVersion.value_or(QString());
    const bool isAwaited = std::exchange(m_isAwaited, false);
    if (m_window && m_window->version() == version) {
        if (isAwaited)
            m_window->present();
    } else if (isAwaited || (!isBusyWithWindow() && m_prompts.shouldPresent(version, m_now()))) {
        closeWindow();
        openWindow();
        if (isAwaited)
            m_window->present();
        else
            m_window->presentQuietly();
        RuntimeLogger::log(QStringLiteral("update prompt presented version=%1 manual=%2")
                               .arg(version, isAwaited ? QStringLiteral("true") : QStringLiteral("false")));
    }
}

void UpdateFlow::openWindow()
{
    m_window = new UpdateAvailableWindow(m_updater);
    const auto answer = [this](const QString &name, auto act) {
        return [this, name, act, version = m_window->version()] {
            RuntimeLogger::log(QStringLiteral("update prompt action=%1 version=%2").arg(name, version));
            act(version);
        };
    };
    connect(m_window, &UpdateAvailableWindow::skipChosen, this,
            answer(QStringLiteral("skip"), [this](const QString &version) {
                m_prompts.skip(version);
                closeWindow();
            }));
    connect(m_window, &UpdateAvailableWindow::remindChosen, this,
            answer(QStringLiteral("remindLater"), [this](const QString &version) {
                m_prompts.remindLater(version, m_now());
                closeWindow();
            }));
    connect(m_window, &UpdateAvailableWindow::installChosen, this,
            answer(QStringLiteral("install"), [this](const QString &version) {
                m_prompts.clearSuppression(version);
                installUpdate();
            }));
    connect(m_window, &UpdateAvailableWindow::retryChosen, this, &UpdateFlow::checkForUpdates);
}

void UpdateFlow::closeWindow()
{
    if (!m_window)
        return;
    m_window->stepAside();
    m_window->deleteLater(); // it may be telling what was chosen
    m_window.clear();
}

}
