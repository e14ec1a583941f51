#include "Session/TerminationSignals.h"
#include "Support/VirtualDesktop.h"
#include "Support/WaitUntil.h"

#include <QCoreApplication>
#include <QDir>
#include <QFile>
#include <QTemporaryDir>

#include <csignal>
#include <gmock/gmock.h>

using namespace duzedi;
using namespace duzedi::testing;

namespace {

QByteArray contentOf(const QString &path)
{
    QFile file(path);
    return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
}

QString buildFolder()
{
    return QDir::cleanPath(QCoreApplication::applicationDirPath() + "/..");
}

/// The real program with a home of its own, as on the first start.
struct AppLife : ::testing::Test {
    QTemporaryDir home;
    Environment environment{{"HOME", home.path()},
                            {"XDG_CONFIG_HOME", home.path() + "/.config"},
                            {"XDG_DATA_HOME", home.path() + "/.local/share"}};

    OwnedProcess start() const { return VirtualDesktop::shared().startRuzidizo({}, environment); }

    QByteArray log() const
    {
        QByteArray lines;
        QDir folder(home.path() + "/.local/share/Ruzidizo/Logs");
        for (const QString &name : folder.entryList({"session-*.log"}, QDir::Files, QDir::Name))
            lines += contentOf(folder.filePath(name));
        return lines;
    }
    bool hasLogged(const QByteArray &message) const { return log().contains(message); }
};

TEST_F(AppLife, OfTwoStartsAtOnceOneStaysAndTheOtherSaysWhyItEnds)
{
    OwnedProcess first = start();
    environment["DISPLAY"] = qEnvironmentVariable("DISPLAY") + ".0"; // the same one in other words
    OwnedProcess second = start();
    ASSERT_TRUE(waitUntil([&] { return !first.isRunning() || !second.isRunning(); }));
    OwnedProcess &staying = first.isRunning() ? first : second;
    OwnedProcess &ended = first.isRunning() ? second : first;
    EXPECT_EQ(ended.result(), 0);
    EXPECT_TRUE(hasLogged("duplicate instance detected; terminating current process\n"));
    ASSERT_TRUE(waitUntil([&] { return hasLogged("applicationDidFinishLaunching complete"); }));
    EXPECT_TRUE(staying.isRunning());

    // Also when it was killed the next one may start.
    staying.signal(SIGKILL);
    ASSERT_TRUE(waitUntil([&] { return !staying.isRunning(); }));
    OwnedProcess next = start();
    EXPECT_TRUE(waitUntil([&] { return log().count("applicationDidFinishLaunching complete") == 2; }));
}

TEST_F(AppLife, ATerminationSignalEndsItThroughTheTearDown)
{
    for (const int signal : {SIGTERM, SIGINT, SIGHUP}) {
        const auto launches = log().count("applicationDidFinishLaunching complete");
        OwnedProcess program = start();
        ASSERT_TRUE(waitUntil([&] { return log().count("applicationDidFinishLaunching complete") > launches; }));
        program.signal(signal);
        ASSERT_TRUE(waitUntil([&] { return !program.isRunning(); }));
        EXPECT_EQ(program.result(), 0);
        EXPECT_EQ(log().count("tearDown\n"), launches + 1) << log().toStdString();
    }
}

TEST_F(AppLife, WithoutAScreenItEndsInOrder)
{
    environment["DISPLAY"] = "";
    OwnedProcess program = start();
    ASSERT_TRUE(waitUntil([&] { return !program.isRunning(); }));
    EXPECT_EQ(program.result(), 1);
}

TEST(TerminationSignals, ASignalThatTheProgramWasStartedToIgnoreStaysIgnored)
{
    std::signal(SIGHUP, SIG_IGN); // as nohup does
    {
        const TerminationSignals signals;
        std::vector<int> received;
        QObject::connect(&signals, &TerminationSignals::received, [&](int signal) { received.push_back(signal); });
        std::raise(SIGHUP);
        std::raise(SIGTERM);
        ASSERT_TRUE(waitUntil([&] { return !received.empty(); }));
        EXPECT_EQ(received, std::vector{SIGTERM});
    }
    std::signal(SIGHUP, SIG_DFL);
}

TEST_F(AppLife, OnlyAnInstalledProgramStartsWithTheSession)
{
    const QString entry = home.path() + "/.config/autostart/ruzidizo.desktop";
    {
        OwnedProcess trial = start();
        ASSERT_TRUE(waitUntil([&] { return hasLogged("applicationDidFinishLaunching complete"); }));
        EXPECT_FALSE(QFile::exists(entry));
    }

    const QString prefix = home.path() + "/100% \"$mine\"";
    OwnedProcess install =
        VirtualDesktop::shared().start({"cmake", "--install", buildFolder(), "--prefix", prefix}, environment);
    ASSERT_TRUE(waitUntil([&] { return !install.isRunning(); }));
    ASSERT_EQ(install.result(), 0);
    OwnedProcess program = VirtualDesktop::shared().start({prefix + "/bin/ruzidizo"}, environment);
    ASSERT_TRUE(waitUntil([&] { return QFile::exists(entry); }));
    EXPECT_TRUE(hasLogged("loaded app icon"));
    // A desktop skips an entry whose program is gone.
    EXPECT_TRUE(contentOf(entry).contains("\nTryExec=" + prefix.toUtf8() + "/bin/ruzidizo\n"));
}

TEST_F(AppLife, WithoutTheUsersConsentNoLogIsWritten)
{
    QDir().mkpath(home.path() + "/.config/Ruzidizo");
    QFile defaults(home.path() + "/.config/Ruzidizo/defaults.json");
    ASSERT_TRUE(defaults.open(QIODevice::WriteOnly));
    const QByteArray preferences = R"({"saveLogsEnabled": false, "launchAtLoginEnabled": false})";
    defaults.write(R"({"ruzidizo.preferences": {"base64": ")" + preferences.toBase64() + R"("}})");
    defaults.close();

    OwnedProcess program = start();
    // The migrations' flags tell that it has read the preferences.
    ASSERT_TRUE(waitUntil([&] { return contentOf(defaults.fileName()).contains("V1"); }));
    program.stop();
    EXPECT_EQ(program.result(), 0);
    EXPECT_FALSE(QFile::exists(home.path() + "/.local/share/Ruzidizo/Logs"));
    EXPECT_FALSE(QFile::exists(home.path() + "/.config/autostart/ruzidizo.desktop"));
}

}
