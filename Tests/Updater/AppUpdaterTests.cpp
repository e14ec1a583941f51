#include "Storage/UserDefaults.h"
#include "Support/WaitUntil.h"
#include "Updater/AppUpdater.h"
#include "Updater/ReleaseServer.h"

#include <QDir>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QStandardPaths>

#include <gmock/gmock.h>

using namespace duzedi;
using namespace duzedi::testing;
using Phase = UpdaterStatus::Phase;
using ErrorKind = AppUpdaterError::Kind;

namespace {

void write(const QString &path, const QByteArray &content)
{
    QFile file(path);
    ASSERT_TRUE(file.open(QIODevice::WriteOnly));
    file.write(content);
}

QByteArray read(const QString &path)
{
    QFile file(path);
    return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
}

/// Version 1.0 runs, and the server has the signed package of version 2.0.
struct Updater : ::testing::Test {
    Updater()
    {
        openssl({"genpkey", "-algorithm", "ed25519", "-out", key});
        package = makePackage("2.0");
        publish(package, sign(package));

        // In the place of the program that asks for root's password
        write(folder.filePath("pkexec"),
              "#!/bin/sh\ncp \"$2\" \"$0.package\"\necho \"$1 $4\" > \"$0.arguments\"\n"
              "exit $(cat \"$0.status\")\n");
        QFile::setPermissions(folder.filePath("pkexec"), QFile::ReadOwner | QFile::ExeOwner);
        answerPassword(0);
        qputenv("PATH", folder.path().toLocal8Bit() + ':' + path);
    }
    ~Updater() override { qputenv("PATH", path); }

    [[nodiscard]] QByteArray makePackage(const QByteArray &version) const
    {
        const QString tree = folder.filePath("tree");
        EXPECT_TRUE(QDir().mkpath(tree + "/DEBIAN"));
        write(tree + "/DEBIAN/control",
              "Package: ruzidizo\nVersion: " + version
                  + "\nArchitecture: all\nMaintainer: Test <test@example.org>\nDescription: Test\n");
        EXPECT_EQ(QProcess::execute("dpkg-deb", {"--build", tree, folder.filePath("package.deb")}), 0);
        return read(folder.filePath("package.deb"));
    }
    [[nodiscard]] QByteArray sign(const QByteArray &content) const
    {
        write(folder.filePath("content"), content);
        return openssl({"pkeyutl", "-sign", "-rawin", "-inkey", key, "-in", folder.filePath("content")});
    }
    void publish(const QByteArray &content, const QByteArray &signature)
    {
        server.serve("new.deb", content);
        server.serve("new.deb.sig", signature);
        announce(QStringLiteral("new.deb"), server.address("new.deb"), content.size());
    }
    void announce(const QString &name, const QString &address, qint64 size)
    {
        const QJsonArray assets{
            QJsonObject{{"name", name}, {"browser_download_url", address}, {"size", size}},
            QJsonObject{{"name", name + ".sig"}, {"browser_download_url", server.address("new.deb.sig")}}};
        server.serve(
            "latest",
            QJsonDocument(QJsonObject{{"tag_name", "v2.0"}, {"body", "*Faster*"}, {"assets", assets}}).toJson());
    }
    void answerPassword(int status) { write(folder.filePath("pkexec.status"), QByteArray::number(status)); }

    [[nodiscard]] AppUpdater::Installation installation(const char *version = "1.0") const
    {
        AppUpdaterConfiguration configuration;
        configuration.updateFeedURL = server.address("latest");
        configuration.assetNameSuffix = ".deb";
        configuration.publicKey = openssl({"pkey", "-in", key, "-pubout", "-outform", "DER"}).right(32);
        return {configuration, {version}, "helper", server.trust()};
    }
    static Phase check(AppUpdater &updater)
    {
        EXPECT_TRUE(updater.checkForUpdates());
        EXPECT_TRUE(waitUntil([&] { return !updater.status().isWorking(); }));
        return updater.status().phase;
    }
    /// Answers the error, if there is one.
    static std::optional<AppUpdaterError> install(AppUpdater &updater)
    {
        bool isInstalled = false;
        QObject::connect(&updater, &AppUpdater::installed, &updater, [&] { isInstalled = true; });
        updater.installAvailableUpdate();
        EXPECT_TRUE(waitUntil([&] { return isInstalled || !updater.status().isWorking(); }));
        return updater.status().error;
    }
    static QStringList leftFiles()
    {
        return QDir(QStandardPaths::writableLocation(QStandardPaths::GenericCacheLocation) + "/Ruzidizo/Updates")
            .entryList(QDir::Files);
    }

    const QByteArray path = qgetenv("PATH");
    QTemporaryDir folder;
    QString key = folder.filePath("signing.pem");
    QByteArray package;
    ReleaseServer server;
    UserDefaults defaults{folder.filePath("defaults.json")};
};

}

TEST_F(Updater, InstallsWhatItsMakersHaveSigned)
{
    AppUpdater updater(installation(), defaults);
    EXPECT_EQ(updater.status().phase, Phase::idle);
    EXPECT_EQ(check(updater), Phase::updateAvailable);
    EXPECT_EQ(updater.status().latestVersion, "2.0");
    EXPECT_EQ(updater.status().releaseNotes, "*Faster*");

    constexpr int dismissed = 126;
    answerPassword(dismissed);
    EXPECT_FALSE(install(updater));
    EXPECT_EQ(updater.status().phase, Phase::updateAvailable) << "the user may change their mind";
    answerPassword(1);
    EXPECT_EQ(install(updater), (AppUpdaterError{ErrorKind::startInstallerFailed, "new.deb"}));

    answerPassword(0);
    double progress = 0;
    QObject::connect(&updater, &AppUpdater::statusChanged, &updater,
                     [&] { progress = std::max(progress, updater.status().progress.fraction()); });
    EXPECT_FALSE(install(updater));
    EXPECT_EQ(progress, 1);
    EXPECT_EQ(read(folder.filePath("pkexec.package")), package);
    EXPECT_EQ(read(folder.filePath("pkexec.arguments")), "helper 2.0\n");
    EXPECT_EQ(leftFiles(), QStringList());
    EXPECT_FALSE(updater.checkForUpdates()) << "the old version still runs, and would find the new one again";

    EXPECT_EQ(AppUpdater(installation("2.0"), defaults).status().phase, Phase::installed);
    EXPECT_EQ(AppUpdater(installation("2.0"), defaults).status().phase, Phase::idle);
}

TEST_F(Updater, RefusesEveryOtherPackage)
{
    const QByteArray signature = sign(package);
    const auto size = package.size();
    const QString address = server.address("new.deb");
    const struct {
        const char *name;
        std::function<void()> arrange;
        ErrorKind error = ErrorKind::startInstallerFailed;
    } cases[] = {
        {"changed", [&] { publish(package + ' ', signature); }},
        {"no signature", [&] { publish(package, {}); }},
        {"signed with another key",
         [&] {
             const QString own = std::exchange(key, folder.filePath("other.pem"));
             openssl({"genpkey", "-algorithm", "ed25519", "-out", key});
             publish(package, sign(package));
             key = own;
         }},
        {"an old one under a new name",
         [&] {
             const QByteArray old = makePackage("1.5");
             publish(old, sign(old));
         }},
        {"larger than announced", [&] { announce("new.deb", address, size - 1); }},
        {"smaller than announced", [&] { announce("new.deb", address, size + 1); }},
        {"from an unsafe address", [&] { announce("new.deb", QString(address).replace("https", "http"), size); }},
        {"by an unsafe redirection",
         [&] { server.serveRaw("new.deb", "302 Found\r\nContent-Length: 0\r\nLocation: http://localhost/new.deb"); },
         ErrorKind::assetDownloadFailed},
        {"into another folder", [&] { announce("../new.deb", address, size); }},
        {"broken off",
         [&] {
             server.serveRaw("new.deb", "200 OK\r\nContent-Length: " + QByteArray::number(size),
                             package.left(size / 2));
         },
         ErrorKind::generic},
    };
    for (const auto &[name, arrange, error] : cases) {
        SCOPED_TRACE(name);
        publish(package, signature);
        arrange();
        AppUpdater updater(installation(), defaults);
        ASSERT_EQ(check(updater), Phase::updateAvailable);
        const auto found = install(updater);
        ASSERT_TRUE(found);
        EXPECT_EQ(found->kind, error) << found->text.toStdString();
        EXPECT_TRUE(updater.canInstall()) << "it can be tried again";
        EXPECT_EQ(leftFiles(), QStringList());
        EXPECT_FALSE(QFile::exists(folder.filePath("pkexec.package")));
    }
}

TEST_F(Updater, SaysWhyItFoundNothing)
{
    const struct {
        const char *head;
        QByteArray content;
        AppUpdaterError error;
    } cases[] = {
        {"404 Not Found", {}, {ErrorKind::releaseNotFound}},
        {"503 Service Unavailable", {}, {ErrorKind::httpStatus, {}, 503}},
        {"200 OK", R"({"tag_name": )", {ErrorKind::releaseNotFound}},
        {"200 OK\r\nContent-Length: 100000000", QByteArray(5 << 20, ' '), {ErrorKind::releaseNotFound}},
    };
    AppUpdater updater(installation(), defaults);
    for (const auto &[head, content, error] : cases) {
        server.serveRaw("latest", head, content);
        EXPECT_EQ(check(updater), Phase::error);
        EXPECT_EQ(updater.status().error, error) << head;
    }
    EXPECT_EQ(install(updater), (AppUpdaterError{ErrorKind::installRequiresCheck}));

    AppUpdater::Installation distrustful = installation();
    distrustful.encryption = QSslConfiguration::defaultConfiguration();
    publish(package, sign(package));
    AppUpdater other(distrustful, defaults);
    EXPECT_EQ(check(other), Phase::error);
    AppUpdater current(installation("2.0"), defaults);
    EXPECT_EQ(check(current), Phase::upToDate);
    AppUpdater alone({{}, {"1.0"}, {}}, defaults);
    EXPECT_EQ(alone.status().phase, Phase::notConfigured);
    EXPECT_FALSE(alone.checkForUpdates());
}
