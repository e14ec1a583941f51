#include "Storage/Files.h"
#include "Storage/UserDefaults.h"

#include <QDir>
#include <QTemporaryDir>

#include <gtest/gtest.h>

#include <cmath>
#include <thread>

using namespace duzedi;

namespace {

struct UserDefaultsFile : testing::Test {
    QTemporaryDir folder;
    QString path = folder.filePath(QStringLiteral("new/defaults.json"));
    UserDefaults defaults{path};

    void write(const QByteArray &text)
    {
        ASSERT_TRUE(makePrivateFolder(folder.filePath(QStringLiteral("new"))));
        ASSERT_TRUE(replaceFile(path, text));
    }
};

}

TEST_F(UserDefaultsFile, keepsEachTypeApart)
{
    const QByteArray bytes("\0\xff{\"a\"}", 7);
    ASSERT_TRUE(defaults.set("data", bytes));
    ASSERT_TRUE(defaults.set("on", true));
    ASSERT_TRUE(defaults.set("when", 1.5));
    ASSERT_TRUE(defaults.set("text", QStringLiteral("true")));
    ASSERT_TRUE(defaults.remove("text"));
    EXPECT_FALSE(defaults.set("when", std::nan("")));

    const UserDefaults other(path);
    EXPECT_EQ(other.data("data"), bytes);
    EXPECT_EQ(other.boolean("on"), true);
    EXPECT_EQ(other.number("when"), 1.5);
    EXPECT_EQ(other.number("on"), std::nullopt);
    EXPECT_EQ(other.string("data"), std::nullopt);
    EXPECT_EQ(other.string("text"), std::nullopt);
    EXPECT_FALSE(other.read().mayHaveLost("text"));
}

TEST_F(UserDefaultsFile, losesNoChangeOfAnotherProcess)
{
    std::vector<std::thread> threads;
    for (int thread = 0; thread < 4; ++thread) {
        threads.emplace_back([&, thread] {
            UserDefaults own(path); // shares nothing but the file with the others
            for (int i = 0; i < 10; ++i)
                own.set(QString::number(thread * 10 + i), true);
        });
    }
    for (auto &thread : threads)
        thread.join();
    for (int i = 0; i < 40; ++i)
        EXPECT_EQ(defaults.boolean(QString::number(i)), true) << i;
}

TEST_F(UserDefaultsFile, clearsAwayWhatAKilledProcessLeftHalfWritten)
{
    write("{}");
    const QDir files(folder.filePath(QStringLiteral("new")));
    for (const char *name : {"defaults.json.a1B2c3.part", "defaults.json.backup"}) {
        QFile file(files.filePath(name));
        ASSERT_TRUE(file.open(QIODevice::WriteOnly));
    }
    ASSERT_TRUE(defaults.set("on", true));
    EXPECT_EQ(files.entryList(QDir::Files),
              (QStringList{"defaults.json", "defaults.json.backup", "defaults.json.lock"}));
}

TEST_F(UserDefaultsFile, setsADamagedFileAsideBeforeTheFirstWrite)
{
    const QByteArray damaged = R"({"ruzidizo.preferences": {"base64": "e30)";
    write(damaged);
    EXPECT_TRUE(defaults.read().mayHaveLost("ruzidizo.preferences"));

    ASSERT_TRUE(defaults.set("on", true));
    const QDir files(folder.filePath(QStringLiteral("new")));
    const QStringList copies = files.entryList({QStringLiteral("*damaged*")}, QDir::Files);
    ASSERT_EQ(copies.size(), 1);
    EXPECT_EQ(readFile(files.filePath(copies[0]))->data, damaged);
    EXPECT_EQ(defaults.boolean("on"), true);
    EXPECT_FALSE(defaults.read().mayHaveLost("on"));
    EXPECT_TRUE(defaults.read().mayHaveLost("ruzidizo.preferences"));
}

TEST_F(UserDefaultsFile, setsAFileAsideThatTheMemoryCannotHold)
{
    write("{}");
    ASSERT_TRUE(QFile::resize(path, qint64{1} << 40)); // takes no room on the disk
    EXPECT_TRUE(defaults.read().mayHaveLost("on"));
    ASSERT_TRUE(defaults.set("on", true));
    EXPECT_EQ(defaults.boolean("on"), true);
    EXPECT_EQ(QFileInfo(folder.filePath("new/defaults.damaged.json")).size(), qint64{1} << 40);
}

TEST_F(UserDefaultsFile, neverReplacesWhatItCannotRead)
{
    // A folder under the name can't be read as a file, by root neither.
    ASSERT_TRUE(QDir().mkpath(path));
    EXPECT_FALSE(defaults.set("on", true));
    EXPECT_TRUE(defaults.read().mayHaveLost("on"));
    EXPECT_TRUE(QFileInfo(path).isDir());
}
