#pragma once

#include "Storage/JsonFields.h"

#include <QList>
#include <QString>
#include <QUrl>

#include <cstdint>
#include <optional>

namespace duzedi {

/// A file that belongs to a release.
struct GitHubReleaseAsset {
    QString name;
    QUrl browserDownloadURL;
    std::optional<std::int64_t> size; // bytes

    bool operator==(const GitHubReleaseAsset &) const = default;
};

constexpr auto jsonFields(const GitHubReleaseAsset *)
{
    return std::tuple{required("name", &GitHubReleaseAsset::name),
                      required("browser_download_url", &GitHubReleaseAsset::browserDownloadURL),
                      optional("size", &GitHubReleaseAsset::size)};
}

/// A version of the program that can be had.
struct GitHubRelease {
    QString tagName;
    std::optional<QString> body; // what is new in it, as Markdown
    QList<GitHubReleaseAsset> assets;

    [[nodiscard]] std::optional<GitHubReleaseAsset> asset(const QString &name) const;
    /// The installer: one for all computers before others, with the given ending before those with usual ones.
    [[nodiscard]] std::optional<GitHubReleaseAsset> preferredInstallerAsset(const QString &preferredSuffix) const;

    bool operator==(const GitHubRelease &) const = default;
};

constexpr auto jsonFields(const GitHubRelease *)
{
    return std::tuple{required("tag_name", &GitHubRelease::tagName), optional("body", &GitHubRelease::body),
                      required("assets", &GitHubRelease::assets)};
}

}
