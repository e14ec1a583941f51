#include "Storage/JsonReader.h"
#include "Updates/AppUpdaterConfiguration.h"
#include "Updates/AppVersion.h"
#include "Updates/GitHubRelease.h"

#include <gtest/gtest.h>

using namespace duzedi;

TEST(AppVersion, IsNewerByTheValueOfItsNumbers)
{
    const struct {
        const char *older;
        const char *newer;
    } pairs[] = {{"1.9", "1.10"},
                 {"1.0", "1.0.0"},
                 {"2.0", "v2.0-beta"},
                 {" v1.2.9\n", "V1.3"},
                 {"0.9", "18446744073709551616.0"}};
    for (const auto &[older, newer] : pairs) {
        EXPECT_TRUE(AppVersion{newer}.isNewerThan({older})) << newer;
        EXPECT_FALSE(AppVersion{older}.isNewerThan({newer})) << newer;
    }
    EXPECT_FALSE(AppVersion{"v1.2.0"}.isNewerThan({"1.2.0"}));
    EXPECT_FALSE(AppVersion{"1.2.0"}.isNewerThan({"V1.02.0"}));
    EXPECT_EQ(AppVersion{" v2.1 "}.displayText(), "2.1");
    EXPECT_EQ(AppVersion{"v"}.displayText(), "v");
}

TEST(UpdateConfiguration, NeedsAWebAddressOrARepository)
{
    const struct {
        QJsonObject info;
        const char *address; // none where there is nobody to ask
    } cases[] = {
        {{}, nullptr},
        {{{"RuzidizoUpdateRepository", " owner//name/ \n"}}, "https://api.github.com/repos/owner/name/releases/latest"},
        {{{"RuzidizoUpdateRepository", "a/b/c"}}, nullptr},
        {{{"RuzidizoUpdateRepository", "a/b"}, {"RuzidizoUpdateFeedURL", " HTTPS://example.org/latest "}},
         "https://example.org/latest"},
        {{{"RuzidizoUpdateFeedURL", "ftp://example.org/latest"}}, nullptr},
        {{{"RuzidizoUpdateFeedURL", "example.org/latest"}}, nullptr},
        {{{"RuzidizoUpdateFeedURL", 7}}, nullptr},
    };
    for (const auto &[info, address] : cases) {
        const AppUpdaterConfiguration configuration(info);
        EXPECT_EQ(configuration.isValid(), address != nullptr);
        EXPECT_EQ(configuration.latestReleaseURL().value_or(QUrl()), QUrl(address));
    }
}

TEST(GitHubRelease, PrefersOneInstallerForAllComputers)
{
    const auto choice = [](const QStringList &names) {
        GitHubRelease release;
        for (const QString &name : names)
            release.assets += {name, QUrl("https://example.org"), {}};
        const auto asset = release.preferredInstallerAsset("-upgrade.deb");
        return asset ? asset->name : QString();
    };
    EXPECT_EQ(choice({"arm-upgrade.deb", "a.pkg", "Universal-upgrade.deb"}), "Universal-upgrade.deb");
    EXPECT_EQ(choice({"a.zip", "arm-upgrade.deb", "x86-upgrade.deb"}), "arm-upgrade.deb");
    EXPECT_EQ(choice({"a.zip", "a.dmg"}), "a.dmg");
    EXPECT_EQ(choice({"notes.txt"}), "");
}

TEST(GitHubRelease, IsReadOnlyWhenItIsComplete)
{
    const auto release = decodeJson<GitHubRelease>(QByteArray(
        R"({"tag_name": "v2", "body": null, "new": 1,
            "assets": [{"name": "a", "browser_download_url": "https://example.org/a", "size": 5000000000}]})"));
    ASSERT_TRUE(release);
    EXPECT_EQ(release->tagName, "v2");
    EXPECT_FALSE(release->body);
    EXPECT_EQ(release->assets, (QList<GitHubReleaseAsset>{{"a", QUrl("https://example.org/a"), 5'000'000'000}}));

    for (const char *broken : {R"({"tag_name": "v2"})", R"({"assets": []})", R"({"tag_name": 2, "assets": []})",
                               R"({"tag_name": "v2", "assets": [{"name": "a"}]})", "<html>"})
        EXPECT_FALSE(decodeJson<GitHubRelease>(QByteArray(broken))) << broken;
}
