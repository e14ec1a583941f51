#include "Media/GifWriter.h"

#include <QImageReader>
#include <QPainter>
#include <QTemporaryDir>

#include <gtest/gtest.h>

#include <cmath>

using namespace duzedi;

namespace {

struct Shown {
    QImage picture;
    int duration; // hundredths of a second
};

QImage surface(const QColor &color)
{
    QImage image(120, 80, QImage::Format_RGB32);
    image.fill(color);
    return image;
}

QImage withDot(QImage image, QPoint place, const QColor &color)
{
    QPainter(&image).fillRect(QRect(place, QSize(9, 7)), color);
    return image;
}

/// More colours than a table holds, and others with each step.
QImage gradient(int step)
{
    QImage image(120, 80, QImage::Format_RGB32);
    for (int y = 0; y < image.height(); ++y) {
        for (int x = 0; x < image.width(); ++x)
            image.setPixel(x, y, qRgb(x * 2, y * 3, 40 + step));
    }
    return image;
}

double meanDistance(const QImage &a, const QImage &b)
{
    double sum = 0;
    for (int y = 0; y < a.height(); ++y) {
        for (int x = 0; x < a.width(); ++x) {
            const QRgb p = a.pixel(x, y), q = b.pixel(x, y);
            sum += std::abs(qRed(p) - qRed(q)) + std::abs(qGreen(p) - qGreen(q)) + std::abs(qBlue(p) - qBlue(q));
        }
    }
    return sum / (3.0 * a.width() * a.height());
}

class GifFile : public testing::Test {
protected:
    std::vector<Shown> writtenAndRead(const std::vector<Shown> &pictures)
    {
        GifWriter writer(path, pictures.front().picture.size());
        for (const Shown &shown : pictures)
            writer.add(shown.picture, shown.duration);
        EXPECT_TRUE(writer.finish());
        QImageReader reader(path);
        EXPECT_EQ(reader.loopCount(), -1); // for ever
        std::vector<Shown> result;
        while (reader.canRead()) {
            const QImage picture = reader.read().convertToFormat(QImage::Format_RGB32);
            result.push_back({picture, reader.nextImageDelay() / 10});
        }
        return result;
    }

    QTemporaryDir folder;
    QString path = folder.filePath("moving.gif");
};

}

TEST_F(GifFile, ShowsEachPictureInItsColoursAndAsLongAsGiven)
{
    const QImage first = surface("#336699");
    const QImage second = withDot(first, {0, 0}, "#fe0102");
    const QImage third = withDot(second, {111, 73}, "#00ff7f");
    const auto read = writtenAndRead({{first, 10}, {second, 7}, {second, 7}, {third, 200}, {first, 3}});
    ASSERT_EQ(read.size(), 4U);
    const std::vector<Shown> expected{{first, 10}, {second, 14}, {third, 200}, {first, 3}};
    for (std::size_t i = 0; i < read.size(); ++i) {
        EXPECT_EQ(read[i].picture, expected[i].picture) << i;
        EXPECT_EQ(read[i].duration, expected[i].duration) << i;
    }
}

TEST_F(GifFile, ComesCloseToColoursThatNoTableHolds)
{
    std::vector<Shown> pictures;
    for (int step = 0; step < 12; ++step)
        pictures.push_back({gradient(step), 5});
    const auto read = writtenAndRead(pictures);
    ASSERT_EQ(read.size(), pictures.size());
    for (std::size_t i = 0; i < read.size(); ++i)
        EXPECT_LT(meanDistance(read[i].picture, pictures[i].picture), 8) << i;
}

TEST_F(GifFile, TellsWhenTheDiskIsFullOrTheFolderMissing)
{
    for (const char *place : {"/dev/full", "/nowhere/moving.gif"}) {
        GifWriter writer(place, QSize(120, 80));
        for (int step = 0; step < 4; ++step)
            writer.add(gradient(step), 5);
        EXPECT_FALSE(writer.finish()) << place;
    }
}
