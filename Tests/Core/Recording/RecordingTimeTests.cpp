#include "Recording/RecordingControlTimeFormatter.h"

#include <gtest/gtest.h>

using namespace duzedi::RecordingControlTimeFormatter;

TEST(RecordingTime, IsRoundedForAGIFAndCutForAVideo)
{
    EXPECT_EQ(gifProgress(65.4, 120), "01:05/02:00");
    EXPECT_EQ(gifProgress(0.5, 30), "00:01/00:30");
    EXPECT_EQ(gifProgress(-3, 6000), "00:00/100:00");
    EXPECT_EQ(videoElapsed(59.99), "00:59");
    EXPECT_EQ(videoElapsed(3599.9), "59:59");
    EXPECT_EQ(videoElapsed(3725.9), "01:02:05");
    EXPECT_EQ(videoElapsed(-1), "00:00");
}
