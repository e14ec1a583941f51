#include "Imaging/PictureFile.h"
#include "Imaging/PngEncoder.h"
#include "Support/FullDisk.h"

#include <QDir>
#include <QTemporaryDir>

#include <gtest/gtest.h>
#include <sys/stat.h>

using namespace duzedi;
using duzedi::testing::FullDisk;

namespace {

/// Nothing in it repeats.
QImage noise(QImage::Format format)
{
    QImage image(301, 200, QImage::Format_ARGB32);
    for (int y = 0; y < image.height(); ++y)
        for (int x = 0; x < image.width(); ++x)
            image.setPixel(x, y, qHash(y * 301 + x) | 0xff000000);
    image.setPixel(5, 5, 0x80402010);
    return image.convertToFormat(format);
}

const Date noon = Date::fromDateTime(QDateTime({2025, 3, 7}, {12, 0}));

}

TEST(PngEncoder, KeepsEveryPixelOfEveryKindOfImage)
{
    QImage flat(301, 200, QImage::Format_RGB32);
    flat.fill(Qt::darkGreen);
    QImage screen = noise(QImage::Format_RGB32);
    screen.setDevicePixelRatio(2);
    for (const QImage &image :
         {flat, screen, noise(QImage::Format_ARGB32_Premultiplied), noise(QImage::Format_RGB888)}) {
        const QImage read = QImage::fromData(encodedPng(image), "png");
        EXPECT_EQ(read.hasAlphaChannel(), image.hasAlphaChannel());
        EXPECT_EQ(read.convertToFormat(image.format()), image) << image.format();
    }
    EXPECT_TRUE(encodedPng(QImage()).isEmpty());
}

TEST(PictureFile, IsCompleteOrNotThere)
{
    const QTemporaryDir home;
    const QString folder = home.filePath("new/folder");
    const QImage image = noise(QImage::Format_RGB32);
    {
        const FullDisk full(1000);
        const auto failed = savePicture(image, ExportKind::screenshot, folder, noon);
        ASSERT_FALSE(failed);
        EXPECT_EQ(failed.error().code, std::errc::file_too_large);
    }
    EXPECT_TRUE(QDir(folder).isEmpty(QDir::AllEntries | QDir::Hidden | QDir::NoDotAndDotDot));

    const auto first = savePicture(image, ExportKind::screenshot, folder, noon);
    const auto second = savePicture(image.mirrored(), ExportKind::screenshot, folder, noon);
    ASSERT_TRUE(first && second);
    EXPECT_EQ(first->fileName(), "screenshot_2025-03-07_12-00-00.png");
    EXPECT_EQ(second->fileName(), "screenshot_2025-03-07_12-00-00_1.png");
    EXPECT_EQ(QImage(first->toLocalFile()).convertToFormat(image.format()), image);
    EXPECT_EQ(QDir(folder).count(), 4U) << "nothing is left beside them"; // with "." and ".."

    EXPECT_FALSE(savePicture(image, ExportKind::screenshot, first->toLocalFile(), noon)) << "a file is no folder";
}

TEST(PictureFile, APipeInItsPlaceHoldsNobodyUp)
{
    const QTemporaryDir folder;
    const QString path = folder.filePath("picture.png");
    ASSERT_EQ(mkfifo(qUtf8Printable(path), 0600), 0);
    EXPECT_TRUE(readPicture(path).isNull());
}

TEST(PictureFile, IsMadeSmallerSmoothlyAlsoWithAPalette)
{
    const QTemporaryDir folder;
    const QString path = folder.filePath("picture.png");
    QImage stripes(640, 480, QImage::Format_Indexed8);
    stripes.setColorTable({0xff000000, 0xffffffff});
    for (int y = 0; y < stripes.height(); ++y)
        std::fill_n(stripes.scanLine(y), stripes.width(), uchar(y % 2));
    for (const auto format : {QImage::Format_Indexed8, QImage::Format_Mono}) {
        ASSERT_TRUE(stripes.convertToFormat(format).save(path));
        const QImage small = readPicture(path, {64, 64});
        ASSERT_EQ(small.size(), QSize(64, 48));
        EXPECT_NEAR(qGray(small.pixel(30, 20)), 127, 2) << format;
    }
}
