#pragma once

#include <QByteArray>
#include <QJsonObject>
#include <QString>
#include <QUrl>

#include <optional>

namespace duzedi {

/// Where newer versions of the program are announced, and how they are known to be its makers' own. Empty unless the
/// installation says it.
struct AppUpdaterConfiguration {
    std::optional<QString> repository;
    QString assetNameSuffix = QStringLiteral("-upgrade.pkg"); // of the installer
    std::optional<QUrl> updateFeedURL;
    QByteArray publicKey; // Ed25519

    AppUpdaterConfiguration() = default;
    /// From the values of the program's Info file.
    explicit AppUpdaterConfiguration(const QJsonObject &info);

    /// As "owner/name".
    [[nodiscard]] std::optional<QString> normalizedRepository() const;
    /// The address that tells the latest version. Nothing when there is none to ask.
    [[nodiscard]] std::optional<QUrl> latestReleaseURL() const;
    [[nodiscard]] bool isValid() const { return latestReleaseURL().has_value(); }
};

}
