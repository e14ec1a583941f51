#include "Editor/Canvas/FloatingPanelPlacement.h"

#include <gtest/gtest.h>

#include <array>

using namespace duzedi;

TEST(FloatingPanelPlacement, staysBesideTheSelectionAndClearOfTheBars)
{
    struct Case {
        const char *what;
        Rect selection;
        Rect bar;
        Point origin;
    };
    const Rect farAway{900, 0, 100, 40};
    for (const auto &[what, selection, bar, origin] : {
             Case{"right", {100, 300, 400, 400}, farAway, {516, 350}},
             Case{"left where the right has no room", {800, 300, 700, 400}, farAway, {384, 350}},
             Case{"at the edge where neither has", {100, 300, 1400, 400}, farAway, {1176, 350}},
             Case{"above the bar", {100, 300, 400, 400}, {500, 400, 400, 30}, {516, 454}},
             Case{"on the other side where a bar leaves no room",
                  {600, 300, 400, 400},
                  {1000, 300, 400, 500},
                  {184, 350}},
         }) {
        const std::array bars{bar, Rect()};
        const Rect frame = floatingPanelFrame(
            {.canvas = {0, 0, 1600, 900}, .selection = selection, .panel = {400, 300}, .bars = bars});
        EXPECT_EQ(frame, Rect::at(origin, {400, 300})) << what << ": " << frame.x << ", " << frame.y;
    }
}
