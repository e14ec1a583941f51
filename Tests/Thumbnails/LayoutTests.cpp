#include "Thumbnails/FloatingThumbnailLayout.h"
#include "Thumbnails/FloatingThumbnailVisibility.h"

#include <gtest/gtest.h>

using namespace duzedi;

TEST(FloatingThumbnailLayout, StartsInTheCornerAndGoesOnInANewColumn)
{
    // Room for two cards above each other, on a screen to the left of the primary one.
    const Rect screen{-400, 50, 400, 250};
    const std::vector<Size> cards(3, Size{100, 90});
    struct Case {
        FloatingThumbnailPosition position;
        std::vector<Point> origins;
    };
    for (const Case &corner : {
             Case{FloatingThumbnailPosition::bottomRight, {{-110, 60}, {-110, 160}, {-220, 60}}},
             Case{FloatingThumbnailPosition::topLeft, {{-390, 200}, {-390, 100}, {-280, 200}}},
             Case{FloatingThumbnailPosition::bottomLeft, {{-390, 60}, {-390, 160}, {-280, 60}}},
             Case{FloatingThumbnailPosition::topRight, {{-110, 200}, {-110, 100}, {-220, 200}}},
         }) {
        const auto frames = FloatingThumbnailLayout{screen, corner.position, 10, 10}.frames(cards);
        ASSERT_EQ(frames.size(), cards.size());
        for (std::size_t i = 0; i < frames.size(); ++i)
            EXPECT_EQ(frames[i].origin(), corner.origins[i]) << rawName(corner.position) << " " << i;
    }
}

TEST(FloatingThumbnailLayout, KeepsEveryCardOnACrowdedScreen)
{
    const Rect screen{0, 0, 400, 250};
    for (const Rect &frame : FloatingThumbnailLayout{screen}.frames(std::vector<Size>(40, Size{100, 90})))
        EXPECT_TRUE(screen.contains(frame));
}

TEST(FloatingThumbnailLayout, StandsBesideAnOpenMenuThatWouldBeCovered)
{
    const Rect screen{0, 0, 1000, 600};
    const std::vector<Size> cards(7, Size{100, 90});
    for (const auto position : allCases<FloatingThumbnailPosition>()) {
        const FloatingThumbnailLayout layout{screen, position};
        for (const Rect &menu : {Rect{640, 8, 350, 460}, Rect{10, 130, 350, 460}}) {
            for (const Rect &frame : layout.framesBeside(menu, cards)) {
                EXPECT_FALSE(frame.intersects(menu)) << rawName(position);
                EXPECT_TRUE(screen.contains(frame)) << rawName(position);
            }
        }
        EXPECT_EQ(layout.framesBeside({450, 250, 100, 100}, cards), layout.frames(cards));
    }
}

TEST(FloatingThumbnailVisibility, FollowsThePreferenceOnlyWhileAScreenshotIsTaken)
{
    AppPreferences preferences;
    for (const bool hides : {true, false}) {
        preferences.hidesFloatingThumbnailDuringScreenshot = hides;
        EXPECT_EQ(hidesFloatingThumbnails(AppViewState::selectingScreenshotRegion, preferences), hides);
        EXPECT_TRUE(hidesFloatingThumbnails(AppViewState::editingScreenshot, preferences));
        EXPECT_TRUE(hidesFloatingThumbnails(AppViewState::recordingGif, preferences));
        EXPECT_FALSE(hidesFloatingThumbnails(AppViewState::exportSuccess, preferences));
    }
}
