#include "Background/BackgroundPreset.h"

#include <gtest/gtest.h>

#include <set>

using namespace duzedi;

TEST(BackgroundPreset, IdsStandForBuiltInAndGeneratedColours)
{
    EXPECT_EQ(BackgroundPreset::preset("cream-note")->gradient.start, (StoredColor{0.976, 0.941, 0.863, 1}));
    EXPECT_FALSE(BackgroundPreset::preset("Cream-Note"));

    const StoredColor red{1, 0, 0, 1};
    const StoredColor blue{0, 0, 1, 1};
    for (const char *id : {"generated-gradient:1,0,0,1:0,0,1,1", "generated-gradient:1,x,0,0,1:0,0,1,1",
                           "generated-gradient:2,-1,0,1:0,0,1,1"})
        EXPECT_EQ(BackgroundPreset::preset(id)->gradient, (BackgroundGradient{red, blue})) << id;
    for (const char *id :
         {"generated-gradient:1,0,0:0,0,1,1", "generated-gradient:1,0,0,1", "Generated-gradient:1,0,0,1:0,0,1,1", ""})
        EXPECT_FALSE(BackgroundPreset::preset(id)) << id;
    EXPECT_EQ(BackgroundPreset::generatedGradientID({{0.1234, 0.5, 1.7, 1}, {0, 0, 0, 0.5}}),
              "generated-gradient:0.123,0.500,1.000,1.000:0.000,0.000,0.000,0.500");
}

TEST(BackgroundPreset, ASeedAlwaysMakesTheSameGradient)
{
    std::set<QString> ids;
    for (const std::uint64_t seed : {0ULL, 1ULL, 2ULL, 1'700'000'000'000ULL}) {
        const BackgroundGradient gradient = BackgroundGradient::generate(seed);
        const QString id = BackgroundPreset::generatedGradientID(gradient);
        EXPECT_EQ(BackgroundPreset::preset(id)->gradient, gradient) << "the id keeps every digit";
        EXPECT_EQ(BackgroundGradient::generate(seed), gradient);
        ids.insert(id);
    }
    EXPECT_EQ(ids.size(), 4);
}
