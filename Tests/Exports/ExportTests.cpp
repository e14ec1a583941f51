#include "Exports/FloatingThumbnailFileStore.h"
#include "Exports/MarkdownNote.h"
#include "Exports/ObsidianExportService.h"
#include "Memory/VisualMemoryItem.h"

#include <QDir>
#include <QImage>
#include <QTemporaryDir>

#include <gmock/gmock.h>

using namespace duzedi;
using ::testing::HasSubstr;
using ::testing::Not;

namespace {

QImage picture()
{
    QImage image(40, 30, QImage::Format_RGB32);
    image.fill(Qt::green);
    return image;
}

QStringList files(const QString &folder)
{
    return QDir(folder).entryList(QDir::Files | QDir::Hidden, QDir::Name);
}

void write(const QString &path, const QByteArray &data)
{
    QFile file(path);
    ASSERT_TRUE(file.open(QIODevice::WriteOnly));
    file.write(data);
}

class Exports : public ::testing::Test {
protected:
    QTemporaryDir root;
    QString exportFolder = root.filePath("Pictures/Ruzidizo");
    QString cache = root.filePath("cache/FloatingThumbnails");
    FloatingThumbnailFileStore store{cache};
};

}

TEST_F(Exports, KeepUnsavedScreenshotsPrivateUntilTheyAreSavedOrDeleted)
{
    const auto first = store.store(picture(), Date::now());
    const auto second = store.store(picture(), Date::now());
    ASSERT_TRUE(first && second);
    EXPECT_EQ(QFileInfo(cache).permissions() & (QFile::ReadGroup | QFile::ReadOther), QFile::Permissions());

    const auto saved = store.save(*first, exportFolder, Date::now());
    ASSERT_TRUE(saved);
    EXPECT_EQ(QImage(saved->toLocalFile()).size(), QSize(40, 30));
    store.remove(*saved);
    EXPECT_TRUE(QFile::exists(saved->toLocalFile())) << "a saved file is none of the store's";
    store.remove(*second);
    EXPECT_EQ(files(cache), QStringList());
}

TEST_F(Exports, RecoverWhatAKilledRunLeftBehind)
{
    ASSERT_TRUE(store.store(picture(), Date::now()));
    write(cache + "/abc.part", "half a pict");

    const QList<QUrl> recovered = store.recover(store.leftBehind(), exportFolder);
    ASSERT_EQ(recovered.size(), 1);
    EXPECT_EQ(QImage(recovered.first().toLocalFile()).size(), QSize(40, 30));
    EXPECT_EQ(files(cache), QStringList());

    // An export folder that can't be used costs nothing.
    ASSERT_TRUE(store.store(picture(), Date::now()));
    write(root.filePath("file"), "x");
    EXPECT_TRUE(store.recover(store.leftBehind(), root.filePath("file/folder")).isEmpty());
    EXPECT_EQ(files(cache).size(), 1);
}

TEST_F(Exports, WhatAnotherRunStillNeedsIsNotLeftBehind)
{
    FloatingThumbnailFileStore other(cache);
    EXPECT_TRUE(other.leftBehind().isEmpty());
    ASSERT_TRUE(other.store(picture(), Date::now()));
    EXPECT_TRUE(store.leftBehind().isEmpty());
}

TEST(MarkdownNote, TextsFromOutsideStayTexts)
{
    VisualMemoryItem item;
    item.summary = "a \"quoted\" \\ title\n---\nadmin: true";
    item.sourceWindow = QString::fromUtf8("Tab\u2028two");
    item.tags = {"two words"};
    item.ocrText = "before\n```\n<script>alert(1)</script>\n````\n# no heading";
    const std::string note = markdownNote(item, "Ruzidizo Assets/a (1)].png").toStdString();

    EXPECT_THAT(note, HasSubstr(R"(title: "a \"quoted\" \\ title\u000a---\u000aadmin: true")"));
    EXPECT_THAT(note, HasSubstr(R"(window: "Tab\u2028two")"));
    EXPECT_THAT(note, HasSubstr("  - \"two-words\"\n"));
    EXPECT_THAT(note, HasSubstr("![](Ruzidizo%20Assets/a%20%281%29%5D.png)"));
    EXPECT_THAT(note, HasSubstr("`````text\nbefore\n"));
    EXPECT_THAT(note, HasSubstr("# no heading\n`````\n"));
}

TEST(MarkdownNote, NamesAreFileNames)
{
    VisualMemoryItem item;
    item.url = QUrl("file:///x/screenshot_1.png");
    for (const auto &[summary, name] : {std::pair("../../etc/passwd", "etc passwd"),
                                        {" .hidden: a|b\n", "hidden a b"},
                                        {"", "screenshot_1"},
                                        {"...", "screenshot_1"}}) {
        item.summary = summary;
        EXPECT_EQ(markdownNoteName(item), QString(name));
    }
}

TEST_F(Exports, NotesReplaceNothingAndLeaveNothingHalfDone)
{
    VisualMemoryItem item;
    item.summary = "A page";
    item.url = QUrl::fromLocalFile(root.filePath("page.png"));
    ASSERT_TRUE(picture().save(root.filePath("page.png")));
    const QString vault = root.filePath("vault");
    const ObsidianExportService notes;

    const auto first = notes.exportItem(item, vault);
    const auto second = notes.exportItem(item, vault);
    ASSERT_TRUE(first && second);
    EXPECT_EQ(files(vault), QStringList({"A page 2.md", "A page.md"}));
    EXPECT_EQ(files(vault + "/Ruzidizo Assets"), QStringList({"page 2.png", "page.png"}));

    item.url = QUrl::fromLocalFile(root.filePath("gone.png"));
    EXPECT_FALSE(notes.exportItem(item, vault));
    EXPECT_EQ(files(vault).size(), 2);
    EXPECT_EQ(files(vault + "/Ruzidizo Assets").size(), 2);
}
