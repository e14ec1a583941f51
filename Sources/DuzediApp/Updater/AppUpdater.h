#pragma once

#include "Updater/UpdateInstallation.h"
#include "Updater/UpdaterStatus.h"
#include "Updates/AppUpdaterConfiguration.h"
#include "Updates/AppVersion.h"
#include "Updates/GitHubRelease.h"
#include "Updates/UpdateInstallationStateStore.h"

#include <QBuffer>
#include <QNetworkAccessManager>

#include <memory>

namespace duzedi {

/// Looks for a newer version of the program, and installs it when it is told to. One thing at a time.
class AppUpdater : public QObject {
    Q_OBJECT

public:
    struct Installation {
        AppUpdaterConfiguration configuration;
        AppVersion version; // the running one
        QString helper; // installs packages as root
        QSslConfiguration encryption = QSslConfiguration::defaultConfiguration();

        /// Only the program's own package updates itself: any other copy would be offered the same version for ever.
        static Installation ofThisProgram();
    };
    AppUpdater(Installation installation, UserDefaults &defaults);
    ~AppUpdater() override;

    [[nodiscard]] const UpdaterStatus &status() const { return m_status; }
    [[nodiscard]] bool canCheck() const { return m_installation.configuration.isValid() && !m_status.isWorking(); }
    [[nodiscard]] bool canInstall() const { return m_availableRelease && !m_status.isWorking(); }

    /// False when nothing was begun: there is nobody to ask, or something goes on.
    bool checkForUpdates();
    /// What the last check has found.
    void installAvailableUpdate();

Q_SIGNALS:
    void statusChanged();
    /// The program must start again to be the new version. Until then it looks for no other.
    void installed();

private:
    /// Of the phase, with what holds in all of them.
    [[nodiscard]] UpdaterStatus status(UpdaterStatus::Phase phase, std::optional<QString> latestVersion = {}) const;
    void show(UpdaterStatus status);
    void showError(const AppUpdaterError &error, std::optional<QString> latestVersion = {});
    void finishCheck(const std::optional<WebFailure> &failure);
    void offer(const GitHubRelease &release);
    void install(UpdateInstallation::Release release);

    Installation m_installation;
    UpdateInstallationStateStore m_store;
    QNetworkAccessManager m_network;
    QBuffer m_answer;
    Transfer m_check;
    std::optional<GitHubRelease> m_availableRelease;
    std::unique_ptr<UpdateInstallation> m_attempt;
    UpdaterStatus m_status;
};

}
