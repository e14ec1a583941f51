#include "Updater/AppUpdater.h"

#include "Packages/DebianPackage.h"
#include "Shell/Bundle/AppBundle.h"
#include "Storage/JsonReader.h"

#include <QNetworkReply>

#include <utility>

namespace duzedi {

using Phase = UpdaterStatus::Phase;
using ErrorKind = AppUpdaterError::Kind;

namespace {

constexpr std::int64_t maximumAnswerSize = 4 << 20;

AppUpdaterError checkError(const WebFailure &failure)
{
    constexpr int notFound = 404;
    if (failure.status == notFound || failure.isTooLarge)
        return {ErrorKind::releaseNotFound};
    if (failure.status != 0)
        return {ErrorKind::httpStatus, {}, failure.status};
    return {ErrorKind::generic, failure.message};
}

}

AppUpdater::Installation AppUpdater::Installation::ofThisProgram()
{
    const AppBundle &bundle = AppBundle::main();
    AppUpdaterConfiguration configuration(bundle.info);
    if (configuration.isValid() && !DebianPackage::hasInstalled(bundle.executable))
        configuration = {};
    return {std::move(configuration), {bundle.version()}, bundle.installerHelper()};
}

AppUpdater::AppUpdater(Installation installation, UserDefaults &defaults)
    : m_installation(std::move(installation))
    , m_store(defaults)
{
    m_status.currentVersion = m_installation.version.displayText();
    if (m_store.consumeInstalledVersionIfNeeded(m_installation.version))
        m_status.installedVersion = m_status.currentVersion;
    if (m_installation.configuration.isValid())
        m_status.phase = m_status.installedVersion ? Phase::installed : Phase::idle;
}

AppUpdater::~AppUpdater() = default;

bool AppUpdater::checkForUpdates()
{
    if (!canCheck())
        return false;
    m_availableRelease.reset();
    m_answer.close();
    m_answer.setData({});
    m_answer.open(QIODevice::ReadWrite);
    m_check = fetch(m_network,
                    {.url = *m_installation.configuration.latestReleaseURL(),
                     .maximumSize = maximumAnswerSize,
                     .accept = "application/vnd.github+json",
                     .encryption = m_installation.encryption},
                    m_answer, [this](const std::optional<WebFailure> &failure) { finishCheck(failure); });
    show(status(Phase::checking));
    return true;
}

void AppUpdater::finishCheck(const std::optional<WebFailure> &failure)
{
    const auto release = decodeJson<GitHubRelease>(m_answer.data());
    if (failure)
        showError(checkError(*failure));
    else if (!release)
        showError({ErrorKind::releaseNotFound});
    else if (AppVersion{release->tagName}.isNewerThan(m_installation.version))
        offer(*release);
    else
        show(status(Phase::upToDate, m_status.currentVersion));
}

void AppUpdater::offer(const GitHubRelease &release)
{
    m_availableRelease = release;
    UpdaterStatus found = status(Phase::updateAvailable, AppVersion{release.tagName}.displayText());
    found.releaseNotes = release.body;
    show(found);
}

void AppUpdater::installAvailableUpdate()
{
    if (m_status.isWorking())
        return;
    if (!m_availableRelease) {
        showError({ErrorKind::installRequiresCheck}, m_status.latestVersion);
        return;
    }
    const AppUpdaterConfiguration &configuration = m_installation.configuration;
    const QString version = AppVersion{m_availableRelease->tagName}.displayText();
    const auto package = m_availableRelease->preferredInstallerAsset(configuration.assetNameSuffix);
    if (!package) {
        m_availableRelease.reset();
        showError({ErrorKind::noInstallerAsset, version}, version);
    } else if (configuration.latestReleaseURL()->scheme() != QStringLiteral("https")) {
        showError({ErrorKind::startInstallerFailed, package->name}, version); // anybody could have announced it
    } else {
        install({version, *package, m_availableRelease->asset(package->name + QStringLiteral(".sig"))});
    }
}

void AppUpdater::install(UpdateInstallation::Release release)
{
    const QString version = release.version;
    UpdaterStatus downloading = status(Phase::downloading, version);
    downloading.progress.totalByteCount = release.package.size;
    show(downloading);

    m_attempt = std::make_unique<UpdateInstallation>(std::move(release),
                                                     UpdateInstallation::Means{m_network, m_installation.encryption,
                                                                               m_installation.configuration.publicKey,
                                                                               m_installation.helper});
    UpdateInstallation *attempt = m_attempt.get();
    connect(attempt, &UpdateInstallation::progressed, this,
            [this, downloading](const UpdateDownloadProgress &progress) mutable {
                downloading.progress = progress;
                show(downloading);
            });
    connect(attempt, &UpdateInstallation::installing, this,
            [this, version] { show(status(Phase::awaitingInstall, version)); });
    const auto atTheEnd = [&](auto signal, auto react) {
        const auto finish = [this, react](const auto &...arguments) {
            m_attempt.reset();
            react(arguments...);
        };
        connect(attempt, signal, this, finish, Qt::QueuedConnection);
    };
    atTheEnd(&UpdateInstallation::installed, [this, version] {
        m_availableRelease.reset();
        m_store.markPendingInstall({version});
        Q_EMIT installed();
    });
    atTheEnd(&UpdateInstallation::declined, [this] { offer(GitHubRelease(*m_availableRelease)); });
    atTheEnd(&UpdateInstallation::failed, [this, version](const AppUpdaterError &error) { showError(error, version); });
    attempt->start();
}

UpdaterStatus AppUpdater::status(Phase phase, std::optional<QString> latestVersion) const
{
    UpdaterStatus result;
    result.phase = phase;
    result.currentVersion = m_status.currentVersion;
    result.latestVersion = std::move(latestVersion);
    result.installedVersion = m_status.installedVersion;
    return result;
}

void AppUpdater::show(UpdaterStatus status)
{
    m_status = std::move(status);
    Q_EMIT statusChanged();
}

void AppUpdater::showError(const AppUpdaterError &error, std::optional<QString> latestVersion)
{
    UpdaterStatus failed = status(Phase::error, std::move(latestVersion));
    failed.error = error;
    show(failed);
}

}
