#include "Recording/VideoRecorderConfiguration.h"

#include <gtest/gtest.h>

#include <limits>

using namespace duzedi;

TEST(VideoRecorderConfiguration, FitsTheRegionIntoItsQuality)
{
    const struct {
        Size source;
        RecordingQuality quality;
        int width;
        int height;
        int rate;
    } cases[] = {
        {{801, 601}, RecordingQuality::low, 800, 600, 15}, // never larger
        {{2000, 1000}, RecordingQuality::low, 1280, 640, 15},
        {{3024, 1964}, RecordingQuality::medium, 1662, 1080, 30},
        {{1000, 3000}, RecordingQuality::high, 480, 1440, 60},
        {{-5, std::numeric_limits<double>::quiet_NaN()}, RecordingQuality::high, 2, 2, 60},
    };
    for (const auto &test : cases) {
        const auto made = VideoRecorderConfiguration::make(test.source, test.quality, RecordingOutputFormat::mov);
        EXPECT_EQ(made, (VideoRecorderConfiguration{test.width, test.height, test.rate, true}))
            << test.source.width << " x " << test.source.height;
    }
    EXPECT_FALSE(VideoRecorderConfiguration::make({100, 100}, RecordingQuality::low, RecordingOutputFormat::gif));
}
