#include "Updates/GitHubRelease.h"

#include <algorithm>

namespace duzedi {

namespace {

template <typename Condition>
std::optional<GitHubReleaseAsset> firstOf(const QList<GitHubReleaseAsset> &assets, const Condition &condition)
{
    const auto found = std::find_if(assets.begin(), assets.end(), condition);
    return found == assets.end() ? std::nullopt : std::optional(*found);
}

}

std::optional<GitHubReleaseAsset> GitHubRelease::asset(const QString &name) const
{
    return firstOf(assets, [&](const GitHubReleaseAsset &asset) { return asset.name == name; });
}

std::optional<GitHubReleaseAsset> GitHubRelease::preferredInstallerAsset(const QString &preferredSuffix) const
{
    const auto universal = firstOf(assets, [&](const GitHubReleaseAsset &asset) {
        return asset.name.endsWith(preferredSuffix)
            && asset.name.contains(QStringLiteral("universal"), Qt::CaseInsensitive);
    });
    if (universal)
        return universal;
    for (const QString &suffix :
         {preferredSuffix, QStringLiteral(".pkg"), QStringLiteral(".dmg"), QStringLiteral(".zip")}) {
        const auto found = firstOf(assets, [&](const auto &asset) { return asset.name.endsWith(suffix); });
        if (found)
            return found;
    }
    return std::nullopt;
}

}
