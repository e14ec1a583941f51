#include "Media/FilePicture.h"
#include "Media/MovieReader.h"
#include "Media/MovieWriter.h"

#include <QFile>
#include <QPainter>
#include <QProcess>
#include <QTemporaryDir>

#include <gtest/gtest.h>

#include <cmath>
#include <numbers>

using namespace duzedi;

namespace {

constexpr QSize size(320, 200);

QImage plain(const QColor &color, QSize pixels = size)
{
    QImage image(pixels, QImage::Format_RGB32);
    image.fill(color);
    return image;
}

bool isLike(const QColor &a, const QColor &b)
{
    return std::abs(a.red() - b.red()) + std::abs(a.green() - b.green()) + std::abs(a.blue() - b.blue()) < 24;
}

QByteArray probe(const QStringList &arguments, const QString &path)
{
    QProcess process;
    process.start(QStringLiteral("ffprobe"),
                  QStringList{"-v", "error", "-of", "default=nw=1:nk=1"} + arguments + QStringList{path});
    process.waitForFinished();
    return process.readAllStandardOutput() + process.readAllStandardError();
}

double seconds(const QString &path, const char *stream)
{
    return probe({"-select_streams", stream, "-show_entries", "stream=duration"}, path).trimmed().toDouble();
}

struct Movie {
    QTemporaryDir folder;
    QString path = folder.filePath("movie.mp4");
    MovieFormat format{.source = size, .size = size, .rate = 30};
};

}

TEST(Movie, IsAsLongAsTheRecordingThoughLittleChanges)
{
    for (const bool isQuickTime : {false, true}) {
        Movie movie;
        movie.path = movie.folder.filePath(isQuickTime ? "movie.mov" : "movie.mp4");
        movie.format.isQuickTime = isQuickTime;
        movie.format.hasSound = true;
        MovieWriter writer(movie.path, movie.format);
        writer.update(plain(Qt::red), {});
        writer.writePicture(0.05);
        writer.update(plain(Qt::blue, {100, 100}), {20, 40});
        writer.writePicture(1.5);
        std::vector<float> tone(2 * 48000);
        for (std::size_t i = 0; i < tone.size(); ++i)
            tone[i] = 0.3F * std::sin(static_cast<float>(i / 2) * 0.06F);
        writer.writeSound(tone, 2);
        ASSERT_TRUE(writer.finish(7));
        ASSERT_TRUE(makeOrdinaryMovie(movie.path));

        EXPECT_NEAR(seconds(movie.path, "v:0"), 7, 0.04);
        EXPECT_NEAR(seconds(movie.path, "a:0"), 7, 0.04);
        const auto picture = firstMoviePicture(movie.path);
        ASSERT_TRUE(picture);
        EXPECT_EQ(picture->size(), size);
        EXPECT_TRUE(isLike(picture->pixelColor(50, 60), Qt::red)) << picture->pixelColor(50, 60).name().toStdString();
        EXPECT_EQ(firstMoviePicture(movie.path, {160, 160})->size(), QSize(160, 100));
        EXPECT_EQ(QDir(movie.folder.path()).entryList(QDir::Files).size(), 1);
    }
}

TEST(Movie, PaintsOverOnePictureOnly)
{
    Movie movie;
    movie.format.size = {164, 100};
    MovieWriter writer(movie.path, movie.format);
    writer.update(plain(Qt::white), {});
    writer.writePicture(0, {{QRect(40, 20, 60, 40), [](QImage &part) { part.fill(Qt::black); }}});
    writer.writePicture(1);
    ASSERT_TRUE(writer.finish(2));
    const auto first = firstMoviePicture(movie.path);
    ASSERT_TRUE(first);
    EXPECT_EQ(first->size(), movie.format.size);
    EXPECT_TRUE(isLike(first->pixelColor(60, 40), Qt::black));
    EXPECT_TRUE(isLike(first->pixelColor(30, 15), Qt::white));
    EXPECT_TRUE(isLike(first->pixelColor(163, 99), Qt::white));

    const QString second = movie.folder.filePath("second.png");
    QProcess::execute("ffmpeg", {"-v", "error", "-ss", "1.5", "-i", movie.path, "-frames:v", "1", second});
    EXPECT_TRUE(isLike(QImage(second).pixelColor(60, 40), Qt::white));
}

TEST(Movie, CanBePlayedAfterItsWriterWasKilled)
{
    Movie movie;
    movie.format.hasSound = true;
    MovieWriter writer(movie.path, movie.format);
    for (int i = 0; i < 10 * 30; ++i) {
        writer.update(plain(QColor::fromHsv(i, 255, 255)), {});
        writer.writePicture(i / 30.0);
        writer.writeSound(std::vector<float>(2 * 1600, 0.1F), i / 30.0);
    }
    const QString left = movie.folder.filePath("left.mp4");
    ASSERT_TRUE(QFile::copy(movie.path, left)); // as the disk has it now
    ASSERT_TRUE(QFile::resize(left, QFileInfo(left).size() - 100));
    ASSERT_TRUE(makeOrdinaryMovie(left));
    EXPECT_GT(seconds(left, "v:0"), 7);
    EXPECT_TRUE(isLike(firstMoviePicture(left)->pixelColor(5, 5), Qt::red));
}

TEST(Movie, TellsWhatIsWrong)
{
    Movie movie;
    MovieWriter empty(movie.path, movie.format);
    EXPECT_FALSE(empty.finish(1)) << "no picture";
    EXPECT_FALSE(firstMoviePicture(movie.path));
    EXPECT_TRUE(firstMoviePicture(movie.folder.filePath("missing")).error().isMissing());
    EXPECT_FALSE(makeOrdinaryMovie(movie.folder.filePath("missing")));
    EXPECT_TRUE(MovieWriter(movie.folder.filePath("missing/movie.mp4"), movie.format).failure()->isMissing());

    MovieWriter full(QStringLiteral("/dev/full"), movie.format);
    full.update(plain(Qt::red), {});
    full.writePicture(0);
    const auto finished = full.finish(5);
    ASSERT_FALSE(finished);
    EXPECT_EQ(finished.error().code, std::errc::no_space_on_device);
}

TEST(Movie, StandsForItsFileAsItIsShown)
{
    Movie movie;
    MovieWriter writer(movie.path, movie.format);
    writer.update(plain(Qt::white), {});
    writer.update(plain(Qt::red, {100, 100}), {});
    writer.writePicture(0);
    EXPECT_TRUE(filePicture(movie.path).isNull()) << "nothing of it is on the disk";
    ASSERT_TRUE(writer.finish(1));

    const QString turned = movie.folder.filePath("turned.mov"); // as a phone held upright writes it
    QProcess::execute("ffmpeg", {"-v", "error", "-i", movie.path, "-c", "copy", "-metadata:s:v", "rotate=270", turned});
    EXPECT_EQ(filePictureSize(turned), QSize(200, 320));
    const QImage picture = filePicture(turned, {100, 100});
    EXPECT_EQ(picture.size(), QSize(62, 100));
    EXPECT_TRUE(isLike(picture.pixelColor(59, 2), Qt::red)) << picture.pixelColor(59, 2).name().toStdString();
    EXPECT_TRUE(isLike(picture.pixelColor(2, 2), Qt::white));

    QFile file(movie.path);
    ASSERT_TRUE(file.resize(file.size() / 2)); // as if it were still being copied
    EXPECT_TRUE(filePicture(movie.path).isNull());
    EXPECT_TRUE(filePictureSize(movie.folder.path()).isEmpty());
}
