#pragma once

#include "Updater/UpdaterStatus.h"
#include "Updater/WebFile.h"
#include "Updates/GitHubRelease.h"

#include <QBuffer>
#include <QElapsedTimer>
#include <QFile>
#include <QObject>

namespace duzedi {

/// One attempt to install a release. Its package is downloaded and has to be the announced one, signed by the makers of
/// the program; then root installs it, if the user agrees. No file is left behind.
class UpdateInstallation : public QObject {
    Q_OBJECT

public:
    struct Release {
        QString version;
        GitHubReleaseAsset package;
        std::optional<GitHubReleaseAsset> signature;
    };
    struct Means {
        QNetworkAccessManager &network;
        QSslConfiguration encryption;
        QByteArray publicKey;
        QString helper; // installs the package as root
    };
    UpdateInstallation(Release release, Means means);
    ~UpdateInstallation() override;

    void start();

Q_SIGNALS:
    void progressed(const duzedi::UpdateDownloadProgress &progress);
    void installing();
    // One of them, at the end. Whoever hears it later (`Qt::QueuedConnection`) may delete this object.
    void installed();
    void declined(); // by the user, who was asked for a password
    void failed(const duzedi::AppUpdaterError &error);

private:
    [[nodiscard]] WebFile file(const GitHubReleaseAsset &asset, std::int64_t maximumSize) const;
    void fetchPackage();
    void check();
    void install();
    void report(std::int64_t downloaded, bool isForced);
    void failDownload(const GitHubReleaseAsset &asset, const WebFailure &failure);
    void fail();

    Release m_release;
    Means m_means;
    QBuffer m_signature;
    QFile m_package;
    Transfer m_transfer;
    QElapsedTimer m_sinceReport;
};

}
