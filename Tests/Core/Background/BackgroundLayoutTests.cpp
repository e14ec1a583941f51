#include "Background/BackgroundEditing.h"
#include "Background/BackgroundLayout.h"

#include <gtest/gtest.h>

using namespace duzedi;

namespace {

using Shape = CanvasAspectPreset::Shape;

BackgroundComposition composition(CanvasAspectPreset aspect, double padding,
                                  BackgroundFrameStyle frame = BackgroundFrameStyle::none)
{
    BackgroundComposition composition;
    composition.aspectPreset = aspect;
    composition.padding = padding;
    composition.frameStyle = frame;
    return composition;
}

}

TEST(BackgroundLayout, TheCanvasKeepsItsShapeAroundTheScreenshot)
{
    struct Case {
        Size content;
        BackgroundComposition composition;
        Size canvas;
        Rect contentRect;
    };
    BackgroundComposition corner = composition({Shape::portrait}, 72);
    corner.alignment = CanvasAlignment::topLeading;
    BackgroundComposition dragged = composition({Shape::landscape}, 72);
    dragged.contentOffset = {500, 0};
    const Case cases[] = {
        {{1000, 500}, composition({Shape::portrait}, 72), {1144, 1430}, {72, 465, 1000, 500}},
        {{1000, 500}, corner, {1144, 1430}, {0, 930, 1000, 500}},
        {{800, 600}, dragged, {1323, 744}, {523, 72, 800, 600}}, // as far as the canvas reaches
        {{390, 844},
         composition({Shape::square}, 80, BackgroundFrameStyle::iphoneDark),
         {1100, 1100},
         {355, 129, 390, 844}},
        {{300, 200}, composition(CanvasAspectPreset::custom(0, 100), -10), {300, 200}, {0, 0, 300, 200}},
    };
    for (const Case &each : cases) {
        const BackgroundLayout layout = BackgroundLayout::make(each.content, each.composition);
        EXPECT_EQ(layout.canvasSize, each.canvas);
        EXPECT_EQ(layout.contentRect, each.contentRect);
    }
}

TEST(BackgroundLayout, TheScreenshotKeepsItsPixelsInAFrame)
{
    const auto layout =
        BackgroundLayout::make({1200, 800}, composition({Shape::automatic}, 64, BackgroundFrameStyle::browserDark));
    EXPECT_EQ(layout.canvasSize, (Size{1357, 1002}));
    EXPECT_EQ(layout.frameRect, (Rect{64, 64, 1229, 874}));
    EXPECT_EQ(layout.contentRect, (Rect{78, 81, 1200, 800}));
}

TEST(BackgroundLayout, ADraggedScreenshotStaysWhereItIsWhenTheRestChanges)
{
    const Size content{800, 600};
    BackgroundComposition before = composition({Shape::square}, 100);
    EXPECT_EQ(aligned(before, CanvasAlignment::bottom, content).contentOffset, Size()) << "it wasn't dragged";

    before.contentOffset = BackgroundLayout::contentOffset({20, 310}, content, before);
    const Rect place = BackgroundLayout::make(content, before).contentRect;
    EXPECT_EQ(place, (Rect{20, 310, 800, 600}));
    EXPECT_EQ(BackgroundLayout::make(content, aligned(before, CanvasAlignment::topTrailing, content)).contentRect,
              place);
    EXPECT_EQ(
        BackgroundLayout::make(content, keepingPlace(composition({Shape::square}, 100), before, content)).contentRect,
        place);
}

TEST(BackgroundLayout, TheCanvasIsShownAtTheScaleOfTheScreenshot)
{
    const auto layout = BackgroundLayout::make({1000, 500}, composition({Shape::automatic}, 100));
    EXPECT_EQ(layout.canvasAround({300, 200, 500, 250}), (Rect{250, 150, 600, 350}));
}
