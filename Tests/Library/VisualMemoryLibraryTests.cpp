#include "Library/VisualMemoryLibrary.h"

#include "Media/MovieWriter.h"
#include "Support/WaitUntil.h"

#include <QBuffer>
#include <QDir>
#include <QFileInfo>
#include <QPainter>
#include <QRandomGenerator>
#include <QTemporaryDir>

#include <gtest/gtest.h>

using namespace duzedi;
using duzedi::testing::waitUntil;

namespace {

QByteArray pictureOf(const QString &text)
{
    QImage image(900, 300, QImage::Format_RGB32);
    image.fill(Qt::white);
    QPainter painter(&image);
    painter.setFont(QFont("Noto Sans", 32));
    painter.drawText(image.rect(), Qt::AlignCenter, text);
    painter.end();
    QByteArray data;
    QBuffer buffer(&data);
    image.save(&buffer, "BMP");
    return data;
}

class Library : public ::testing::Test {
protected:
    ~Library() override { QDir(VisualMemoryStore::defaultRootDirectory()).removeRecursively(); }

    [[nodiscard]] VisualMemoryItem first() const
    {
        return library.items().isEmpty() ? VisualMemoryItem() : library.items().first();
    }

    VisualMemoryLibrary library;
};

}

TEST_F(Library, KeepsCopiedTextsInFilesOfTheirOwn)
{
    library.recordCopiedText("https://example.org/a", {"Firefox", "Example", {}});
    ASSERT_TRUE(waitUntil([&] { return !library.items().isEmpty(); }));
    EXPECT_EQ(first().clipboardContentKind, ClipboardContentKind::link);
    EXPECT_EQ(first().summary, "example.org");
    EXPECT_EQ(first().sourceApp, "Firefox");
    QFile file(first().url.toLocalFile());
    ASSERT_TRUE(file.open(QIODevice::ReadOnly));
    EXPECT_EQ(file.readAll(), "https://example.org/a");

    const Date before = first().createdAt;
    library.recordCopiedText("https://example.org/a", {"Terminal", {}, {}});
    ASSERT_TRUE(waitUntil([&] { return first().sourceApp == "Terminal"; }));
    EXPECT_EQ(library.items().size(), 1);
    EXPECT_GE(first().createdAt, before);
}

TEST_F(Library, FindsOutWhatACopiedPictureSays)
{
    library.recordCopiedImage(pictureOf("Quarterly revenue report"), {"Files", "Files", {}});
    ASSERT_TRUE(waitUntil([&] { return first().thumbnailPath.has_value(); }));
    EXPECT_EQ(first().summary, "Quarterly revenue report");
    EXPECT_TRUE(first().ocrText.contains("revenue"));
    EXPECT_TRUE(first().tags.contains("dashboard"));
    EXPECT_EQ(QImage(*first().thumbnailPath).size(), QSize(420, 140));
    EXPECT_EQ(QImage(first().url.toLocalFile()).size(), QSize(900, 300));
}

TEST_F(Library, LooksIntoSmallPicturesWhileALargeOneTakesItsTime)
{
    QImage large(5000, 4000, QImage::Format_Grayscale8);
    QRandomGenerator random(1);
    random.fillRange(reinterpret_cast<quint32 *>(large.bits()), large.sizeInBytes() / 4);
    QByteArray file;
    QBuffer buffer(&file);
    large.save(&buffer, "PNG", 100);
    library.recordCopiedImage(file, {});
    ASSERT_TRUE(waitUntil([&] { return !library.items().isEmpty(); }));
    library.recordCopiedImage(pictureOf("Quarterly revenue report"), {});
    ASSERT_TRUE(waitUntil([&] { return library.items().size() == 2 && first().thumbnailPath; }));
    EXPECT_FALSE(library.items().last().thumbnailPath);
}

TEST_F(Library, KnowsAVideoByItsFirstPicture)
{
    const QTemporaryDir folder;
    const QString path = folder.filePath("recording.mp4");
    MovieWriter movie(path, {.source = {840, 400}, .size = {840, 400}});
    QImage picture(840, 400, QImage::Format_RGB32);
    picture.fill(Qt::red);
    movie.update(picture, {});
    movie.writePicture(0);
    ASSERT_TRUE(movie.finish(1));
    library.record(
        {.id = path, .url = QUrl::fromLocalFile(path), .kind = ExportKind::videoMP4, .createdAt = Date::now()});
    ASSERT_TRUE(waitUntil([&] { return first().thumbnailPath.has_value(); }));
    const QImage thumbnail(*first().thumbnailPath);
    EXPECT_EQ(thumbnail.size(), QSize(420, 200));
    EXPECT_GT(thumbnail.pixelColor(210, 100).red(), 240);
    EXPECT_TRUE(first().tags.contains("video"));
}
