#include "Editor/Toolbars/ScreenshotToolbarAccessoryLayout.h"
#include "Editor/Toolbars/ScreenshotToolbarDragRegionLayout.h"

#include <gmock/gmock.h>

namespace duzedi {

namespace {

using ScreenshotToolbarAccessoryLayout::Accessory;

constexpr Rect screen{0, 0, 1000, 800};

TEST(ScreenshotToolbarAccessoryLayout, FindsTheFirstFreePlaceAroundTheOtherBars)
{
    const Rect middle{200, 400, 600, 48};
    const Rect low{200, 20, 600, 48};
    const Rect high{200, 740, 600, 48};
    const Rect below{200, 344, 300, 48}; // an options bar below `middle`
    const Rect above{200, 456, 300, 48};
    const Rect none;
    struct Case {
        const char *name;
        Accessory accessory;
        Rect expected;
    };
    const std::vector<Case> cases{
        {"below the toolbar", {{300, 48}, screen, middle, {middle}, {}, 200}, {200, 344, 300, 48}},
        {"above one at the bottom", {{300, 48}, screen, low, {low}, {}, 200}, {200, 76, 300, 48}},
        {"pushed in from the right edge", {{300, 48}, screen, middle, {middle}, {}, 900}, {700, 344, 300, 48}},
        {"further below", {{300, 48}, screen, middle, {middle, below}, below, 200}, {200, 288, 300, 48}},
        {"on the anchor's side", {{300, 48}, screen, middle, {middle, above}, above, 200}, {200, 512, 300, 48}},
        {"beside the anchor when the edge is near",
         {{300, 48}, screen, high, {high, {200, 684, 300, 48}}, Rect{200, 684, 300, 48}, 200},
         {200, 628, 300, 48}},
        {"right of the anchor",
         {{300, 48}, screen, low, {low, {200, 76, 300, 700}}, Rect{200, 76, 300, 700}, 200},
         {508, 76, 300, 48}},
        {"hidden bars take no room", {{300, 48}, screen, middle, {middle, none}, {}, 200}, {200, 344, 300, 48}},
    };
    for (const Case &test : cases)
        EXPECT_EQ(ScreenshotToolbarAccessoryLayout::frame(test.accessory), test.expected) << test.name;
}

TEST(ScreenshotToolbarAccessoryLayout, CoversThePrimaryToolbarLast)
{
    // No room anywhere: below it would lie on the toolbar, above on the options bar only.
    const Rect bounds{0, 0, 400, 150};
    const Rect primary{0, 0, 400, 48};
    const Rect options{0, 56, 400, 48};
    const Rect frame = ScreenshotToolbarAccessoryLayout::frame({{400, 60}, bounds, primary, {primary, options}, {}, 0});
    EXPECT_EQ(frame, (Rect{0, 90, 400, 60}));
}

TEST(ScreenshotToolbarDragRegionLayout, StaysInsideTheToolbar)
{
    const auto usual = ScreenshotToolbarDragRegionLayout::frames({10, 20, 600, 48}, 7);
    EXPECT_EQ(usual.top, (Rect{10, 61, 600, 7}));
    EXPECT_EQ(usual.bottom, (Rect{10, 20, 600, 7}));
    EXPECT_EQ(usual.left, (Rect{10, 20, 7, 48}));
    EXPECT_EQ(usual.right, (Rect{603, 20, 7, 48}));

    const auto thin = ScreenshotToolbarDragRegionLayout::frames({0, 0, 100, 10}, 7);
    EXPECT_EQ(thin.top, (Rect{0, 5, 100, 5}));
    EXPECT_EQ(thin.bottom, (Rect{0, 0, 100, 5}));
}

}

}
