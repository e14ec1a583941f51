#include "Shell/Log/LogFiles.h"

#include <QDir>
#include <QFile>
#include <QTemporaryDir>

#include <gmock/gmock.h>

using namespace duzedi;

namespace {

struct LogFilesTest : testing::Test {
    QTemporaryDir home;
    QString folder = home.filePath("Logs");

    QByteArray content(const QString &name) const
    {
        QFile file(folder + '/' + name);
        return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray("no such file");
    }
    void addFile(const QString &name, int hoursOld) const
    {
        QDir().mkpath(folder);
        QFile file(folder + '/' + name);
        ASSERT_TRUE(file.open(QIODevice::WriteOnly));
        ASSERT_TRUE(file.setFileTime(QDateTime::currentDateTime().addSecs(-3600 * hoursOld),
                                     QFileDevice::FileModificationTime));
    }
};

TEST_F(LogFilesTest, LatestHoldsTheNewestRunAndEachRunHasItsOwnFile)
{
    LogFiles earlier(folder, "1");
    earlier.write("a\n");
    LogFiles later(folder, "2");
    later.write("b\n");
    later.write("c\n");
    EXPECT_EQ(content("latest.log"), "b\nc\n");
    EXPECT_EQ(content("session-1.log"), "a\n");
    EXPECT_EQ(content("session-2.log"), "b\nc\n");
}

TEST_F(LogFilesTest, ExpiredRunsGoAndNothingElse)
{
    addFile("session-old.log", 25);
    addFile("session-new.log", 23);
    addFile("latest.log", 1000);
    addFile("notes.txt", 1000);
    QDir(folder).mkdir("folder.log");
    LogFiles(folder, "now").removeExpired(VisualMemoryRetentionPeriod::oneDay, Date::now());
    EXPECT_THAT(QDir(folder).entryList(QDir::AllEntries | QDir::NoDotAndDotDot, QDir::Name),
                testing::ElementsAre("folder.log", "latest.log", "notes.txt", "session-new.log"));
}

}
