#include "Pins/PinnedPicture.h"
#include "Pins/PinnedScreenshotReplacementPolicy.h"
#include "Pins/PinnedTextFrame.h"

#include <gtest/gtest.h>

using namespace duzedi;

TEST(PinnedScreenshotReplacementPolicy, FitsTheNewPictureIntoTheOldBoxAndOntoTheScreen)
{
    const Rect screen{0, 0, 1000, 600};
    struct Case {
        const char *what;
        Rect current;
        Size image;
        Rect expected;
    };
    for (const Case &c : {
             Case{"wider", {100, 100, 400, 300}, {800, 300}, {100, 100, 400, 150}},
             Case{"taller", {100, 100, 400, 300}, {300, 600}, {100, 100, 150, 300}},
             Case{"too large for the screen", {0, 0, 900, 300}, {900, 300}, {0, 0, 800, 267}},
             Case{"partly off the screen", {900, -50, 200, 100}, {200, 100}, {800, 0, 200, 100}},
             Case{"an empty box", {10, 10, 0, 0}, {100, 100}, {10, 10, 200, 200}},
             Case{"no picture", {10, 10, 400, 300}, {0, 0}, {10, 10, 300, 300}},
         }) {
        const Rect frame = PinnedScreenshotReplacementPolicy::frame(c.current, c.image, screen);
        EXPECT_TRUE(frame == c.expected) << c.what << ": " << frame.x << ' ' << frame.y << ' ' << frame.width << ' '
                                         << frame.height;
    }
}

TEST(PinnedText, OpensBesideThePointerInsideTheScreen)
{
    const Rect middle = pinnedTextFrame({0, 0, 1440, 900}, {500, 600});
    EXPECT_NEAR(middle.width, 403.2, 1e-9);
    EXPECT_EQ(middle.height, 216);
    EXPECT_EQ(middle.x, 516);
    EXPECT_EQ(middle.maxY(), 584);

    const Rect corner = pinnedTextFrame({0, 0, 1440, 900}, {1340, 10});
    EXPECT_EQ(corner.maxX(), 1428);
    EXPECT_EQ(corner.y, 12);
}

TEST(PinnedPicture, KeepsItsOwnPixelsWhereWholePointsAreALittleMore)
{
    QImage stripes(99, 60, QImage::Format_RGB32);
    for (int y = 0; y < stripes.height(); ++y)
        for (int x = 0; x < stripes.width(); ++x)
            stripes.setPixel(x, y, x % 2 ? 0xff000000 : 0xffffffff);
    const QImage shown = PinnedPicture{.image = stripes, .pixels = {100, 61}}.render();
    EXPECT_EQ(shown.copy(20, 20, 60, 20).convertToFormat(QImage::Format_RGB32), stripes.copy(20, 20, 60, 20));
}
