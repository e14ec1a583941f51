#include "Exports/FileNameBuilder.h"
#include "Storage/UnfinishedFile.h"

#include <QDir>
#include <QFile>
#include <QStorageInfo>
#include <QTemporaryDir>

#include <gtest/gtest.h>

#include <set>
#include <thread>

using namespace duzedi;

namespace {

const Date afternoon = Date::fromDateTime(QDateTime(QDate(2025, 3, 7), QTime(14, 5, 9)));

QString write(const QString &path, const QByteArray &text)
{
    QFile file(path);
    EXPECT_TRUE(file.open(QIODevice::WriteOnly));
    file.write(text);
    return path;
}

QByteArray read(const QUrl &url)
{
    QFile file(url.toLocalFile());
    EXPECT_TRUE(file.open(QIODevice::ReadOnly));
    return file.readAll();
}

}

TEST(FileNameBuilder, suffixesOnlyNamesThatAreTaken)
{
    const QTemporaryDir temporary;
    const QString folder = temporary.filePath(QStringLiteral("a/b"));
    const auto next = [&](ExportKind kind) {
        return FileNameBuilder::makeFileURL(kind, folder, afternoon)->fileName();
    };
    EXPECT_EQ(next(ExportKind::clipboardImage), "clipboard-image_2025-03-07_14-05-09.png");
    write(folder + "/recording_2025-03-07_14-05-09_1.mp4", {});
    write(folder + "/recording_2025-03-07_14-05-09.mov", {});
    EXPECT_EQ(next(ExportKind::videoMP4), "recording_2025-03-07_14-05-09.mp4");
    write(folder + "/recording_2025-03-07_14-05-09.mp4", {});
    EXPECT_EQ(next(ExportKind::videoMP4), "recording_2025-03-07_14-05-09_2.mp4");
    const QString file = write(temporary.filePath(QStringLiteral("file")), {});
    EXPECT_FALSE(FileNameBuilder::makeFileURL(ExportKind::gif, file + "/c", afternoon));
}

TEST(FileNameBuilder, exportsOfOneSecondNeverReplaceEachOther)
{
    const QTemporaryDir temporary;
    const QString folder = temporary.filePath(QStringLiteral("out"));
    std::vector<std::thread> threads;
    for (int thread = 0; thread < 4; ++thread) {
        threads.emplace_back([&, thread] {
            for (int i = 0; i < 10; ++i) {
                const QString name = QString::number(thread * 10 + i);
                const QString file = write(temporary.filePath(name), name.toUtf8());
                const auto url = FileNameBuilder::moveToFreeName(file, ExportKind::screenshot, folder, afternoon);
                EXPECT_TRUE(url && read(*url) == name.toUtf8());
            }
        });
    }
    for (auto &thread : threads)
        thread.join();
    std::set<QByteArray> contents;
    for (const QString &name : QDir(folder).entryList(QDir::Files | QDir::Hidden))
        contents.insert(read(QUrl::fromLocalFile(folder + "/" + name)));
    EXPECT_EQ(contents.size(), 40U);
}

TEST(FileNameBuilder, movesFilesFromAnotherDrive)
{
    const QTemporaryDir here;
    const QTemporaryDir memory(QStringLiteral("/dev/shm/ruzidizo-test-XXXXXX"));
    if (!memory.isValid() || QStorageInfo(memory.path()) == QStorageInfo(here.path()))
        GTEST_SKIP() << "only one drive here";
    const QString file = write(memory.filePath(QStringLiteral("a")), "pixels");
    const auto url = FileNameBuilder::moveToFreeName(file, ExportKind::gif, here.path(), afternoon);
    ASSERT_TRUE(url);
    EXPECT_EQ(read(*url), "pixels");
    EXPECT_FALSE(QFile::exists(file));
    EXPECT_EQ(QDir(here.path()).entryList(QDir::Files | QDir::Hidden).size(), 1);
}

TEST(UnfinishedFile, onlyWhatNobodyWritesIsSweptAway)
{
    const QTemporaryDir folder;
    const auto inUse = UnfinishedFile::create(folder.path());
    ASSERT_TRUE(inUse);
    write(folder.filePath(".ruzidizo-left.part"), "half a pict");
    write(folder.filePath(".other.part"), "somebody else's");
    UnfinishedFile::sweep(folder.path());
    EXPECT_TRUE(QFile::exists(inUse->path()));
    EXPECT_EQ(QDir(folder.path()).entryList(QDir::Files | QDir::Hidden).size(), 2);
}

TEST(FileNameBuilder, aFailedMoveLeavesNoEmptyFile)
{
    const QTemporaryDir temporary;
    const QString missing = temporary.filePath(QStringLiteral("missing"));
    EXPECT_FALSE(FileNameBuilder::moveToFreeName(missing, ExportKind::gif, temporary.path(), afternoon));
    EXPECT_TRUE(QDir(temporary.path()).isEmpty());
}
