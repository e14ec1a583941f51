#include "Imaging/HiddenContent.h"
#include "Imaging/SnapshotImageCropper.h"

#include <gtest/gtest.h>

#include <set>

using namespace duzedi;

namespace {

/// Stripes a pixel wide, with a see-through lower half.
QImage stripes()
{
    QImage image(90, 60, QImage::Format_ARGB32_Premultiplied);
    for (int y = 0; y < image.height(); ++y) {
        for (int x = 0; x < image.width(); ++x)
            image.setPixel(x, y, y >= 30 ? 0 : x % 2 == 0 ? 0xFF000000 : 0xFFFFFFFF);
    }
    return image;
}

}

TEST(HiddenContent, leavesNothingToReadAndNoHole)
{
    const QRect part(5, 3, 67, 50);
    for (const QImage &patch : {blurredPatch(stripes(), part, 12), mosaicPatch(stripes(), part, 12)}) {
        ASSERT_EQ(patch.size(), part.size());
        int steepest = 0;
        for (int y = 0; y < patch.height(); ++y) {
            for (int x = 1; x < patch.width(); ++x) {
                ASSERT_EQ(qAlpha(patch.pixel(x, y)), 255);
                steepest = std::max(steepest, std::abs(qRed(patch.pixel(x, y)) - qRed(patch.pixel(x - 1, y))));
            }
        }
        EXPECT_LT(steepest, 40);
    }
}

TEST(HiddenContent, aSinglePixelCanBeHiddenToo)
{
    for (const QImage &patch : {blurredPatch(stripes(), {4, 4, 1, 1}, 12), mosaicPatch(stripes(), {4, 4, 1, 1}, 12)})
        EXPECT_EQ(patch.size(), QSize(1, 1));
}

TEST(SnapshotImageCropper, cutsFromTheLowerLeftOfTheScreen)
{
    QImage screen(200, 100, QImage::Format_RGB32); // two pixels a point
    screen.fill(Qt::white);
    screen.setPixel(20, 80, 0xFFFF0000);
    const Rect frame{1000, 500, 100, 50};
    const auto part = SnapshotImageCropper::crop(screen, frame, {1010, 500, 20, 10});
    ASSERT_TRUE(part);
    EXPECT_EQ(part->size(), QSize(40, 20));
    EXPECT_EQ(part->pixel(0, 0), 0xFFFF0000);

    EXPECT_EQ(SnapshotImageCropper::crop(screen, frame, frame), screen);
    EXPECT_FALSE(SnapshotImageCropper::crop(screen, frame, {1090, 500, 20, 10})) << "beyond the screen";
    EXPECT_FALSE(SnapshotImageCropper::crop(screen, frame, {1010, 510, 0.5, 10})) << "a single pixel wide";
}
