#include "Media/SoundAlignment.h"

#include <gtest/gtest.h>

#include <cmath>

using namespace duzedi;

TEST(SoundAlignment, BeginsWithThePicturesAndFillsGaps)
{
    SoundAlignment sound(48000);
    using Fit = SoundAlignment::Fit;
    EXPECT_EQ(sound.fit(-0.03, 960), (Fit{0, 960, 0})) << "heard before the first picture";
    EXPECT_EQ(sound.fit(-0.01, 960), (Fit{0, 480, 480}));
    EXPECT_EQ(sound.fit(0.01, 960), (Fit{0, 0, 960}));
    EXPECT_EQ(sound.fit(1.03, 960), (Fit{48000, 0, 960})) << "the output slept for a second";
    EXPECT_EQ(sound.fit(0.55, 960), (Fit{0, 960, 0})) << "heard twice";
}

TEST(SoundAlignment, FollowsAClockThatGoesWrongAndNotItsNoise)
{
    for (const double drift : {0.9997, 1.0, 1.0003}) {
        SoundAlignment sound(48000);
        int corrections = 0;
        constexpr int blocks = 600 * 48000 / 1024; // ten minutes
        for (int i = 0; i < blocks; ++i) {
            const double time = i * 1024 / (48000 * drift);
            const double noise = 0.004 * std::sin(i * 12.9898);
            corrections += sound.fit(time + noise, 1024).length != 1024;
            ASSERT_LT(std::abs(static_cast<double>(sound.end()) / 48000 - (time + 1024 / 48000.0)), 0.012);
        }
        EXPECT_EQ(corrections > 0, drift != 1.0);
    }
}
