#include "Updater/UpdateInstallation.h"

#include "Packages/DebianPackage.h"
#include "Storage/Files.h"
#include "Threads/Jobs.h"

#include <QNetworkReply>
#include <QProcess>
#include <QStandardPaths>

namespace duzedi {

namespace {

constexpr std::int64_t signatureSize = 64;
constexpr int reportInterval = 100; // ms

QString folder()
{
    return QStandardPaths::writableLocation(QStandardPaths::GenericCacheLocation) + QStringLiteral("/Ruzidizo/Updates");
}

/// Whether it names a file in a folder, and nothing elsewhere.
bool isPlainFileName(const QString &name)
{
    return !name.isEmpty() && name != QStringLiteral(".") && name != QStringLiteral("..") && !name.contains(u'/')
        && !name.contains(QChar::Null);
}

bool isTrustworthy(const GitHubReleaseAsset &asset)
{
    return isPlainFileName(asset.name) && asset.browserDownloadURL.scheme() == QStringLiteral("https");
}

}

UpdateInstallation::UpdateInstallation(Release release, Means means)
    : m_release(std::move(release))
    , m_means(std::move(means))
{
}

UpdateInstallation::~UpdateInstallation()
{
    m_transfer.reset();
    m_package.close();
    if (m_package.exists())
        (void)eraseTree(folder());
}

void UpdateInstallation::start()
{
    if (!m_release.signature || !isTrustworthy(*m_release.signature) || !isTrustworthy(m_release.package)
        || m_release.package.size.value_or(0) < 1) {
        fail();
        return;
    }
    m_signature.open(QIODevice::ReadWrite);
    m_transfer = fetch(m_means.network, file(*m_release.signature, signatureSize), m_signature,
                       [this](const std::optional<WebFailure> &failure) {
                           if (failure)
                               failDownload(*m_release.signature, *failure);
                           else
                               fetchPackage();
                       });
}

WebFile UpdateInstallation::file(const GitHubReleaseAsset &asset, std::int64_t maximumSize) const
{
    return {.url = asset.browserDownloadURL, .maximumSize = maximumSize, .encryption = m_means.encryption};
}

void UpdateInstallation::fetchPackage()
{
    (void)eraseTree(folder()); // what a killed run has left
    m_package.setFileName(folder() + u'/' + m_release.package.name);
    if (const auto made = makePrivateFolder(folder()); !made) {
        Q_EMIT failed({AppUpdaterError::Kind::generic, made.error().text()});
        return;
    }
    if (!m_package.open(QIODevice::WriteOnly)) {
        Q_EMIT failed({AppUpdaterError::Kind::generic, m_package.errorString()});
        return;
    }
    m_transfer = fetch(m_means.network, file(m_release.package, *m_release.package.size), m_package,
                       [this](const std::optional<WebFailure> &failure) {
                           if (failure)
                               failDownload(m_release.package, *failure);
                           else
                               check();
                       });
    connect(m_transfer.get(), &QNetworkReply::downloadProgress, this,
            [this](qint64 downloaded) { report(downloaded, downloaded == m_release.package.size); });
}

void UpdateInstallation::report(std::int64_t downloaded, bool isForced)
{
    if (!isForced && m_sinceReport.isValid() && m_sinceReport.elapsed() < reportInterval)
        return;
    m_sinceReport.start();
    Q_EMIT progressed({downloaded, m_release.package.size});
}

void UpdateInstallation::check()
{
    if (!m_package.flush()) {
        Q_EMIT failed({AppUpdaterError::Kind::generic, m_package.errorString()});
        return;
    }
    m_package.close();
    if (m_package.size() != m_release.package.size) {
        fail();
        return;
    }
    startJob(
        this,
        [path = m_package.fileName(),
         expected = DebianPackage::Expected{m_release.version, m_signature.data(), m_means.publicKey}](
            const std::stop_token &) { return DebianPackage::isGenuine(path, expected); },
        [this](bool isGenuine) {
            if (isGenuine)
                install();
            else
                fail();
        });
}

/// The helper checks the package again, as a copy that only root can change.
void UpdateInstallation::install()
{
    Q_EMIT installing();
    // It goes on when the program ends: half an installation would be worse.
    auto *installer = new QProcess;
    connect(installer, &QProcess::errorOccurred, this, [this, installer](QProcess::ProcessError error) {
        if (error != QProcess::FailedToStart)
            return;
        installer->deleteLater();
        fail();
    });
    connect(installer, &QProcess::finished, installer, &QObject::deleteLater);
    connect(installer, &QProcess::finished, this, [this](int code, QProcess::ExitStatus status) {
        constexpr int dismissed = 126; // the question for the password
        if (status == QProcess::NormalExit && code == 0)
            Q_EMIT installed();
        else if (status == QProcess::NormalExit && code == dismissed)
            Q_EMIT declined();
        else
            fail();
    });
    installer->start(
        QStringLiteral("pkexec"),
        {m_means.helper, m_package.fileName(), QString::fromLatin1(m_signature.data().toBase64()), m_release.version});
}

void UpdateInstallation::failDownload(const GitHubReleaseAsset &asset, const WebFailure &failure)
{
    if (failure.isTooLarge)
        fail();
    else if (failure.status != 0)
        Q_EMIT failed({AppUpdaterError::Kind::assetDownloadFailed, asset.name, failure.status});
    else
        Q_EMIT failed({AppUpdaterError::Kind::generic, failure.message});
}

void UpdateInstallation::fail()
{
    Q_EMIT failed({AppUpdaterError::Kind::startInstallerFailed, m_release.package.name});
}

}
