#include "CanvasUser.h"

#include "Editor/Toolbars/EditorToolbar.h"
#include "Editor/Window/CanvasLayout.h"
#include "Shell/Texts/LocalizationStore.h"

#include <gtest/gtest.h>

using namespace duzedi;
using duzedi::testing::CanvasUser;

namespace {

std::vector<Rect> shownBars(const UpwardView &canvas)
{
    std::vector<Rect> frames;
    for (const auto *bar : canvas.findChildren<EditorToolbar *>()) {
        if (bar->isVisible())
            frames.push_back(canvas.childFrame(bar));
    }
    return frames;
}

}

TEST(CanvasLayout, barsKeepClearOfOneAnotherAndOfTheEdgesWhereverTheSelectionIs)
{
    for (const auto look : allCases<ScreenshotToolbarImplementation>()) {
        for (const Rect &selection : {Rect{0, 0, 60, 60}, Rect{940, 0, 60, 60}, Rect{0, 740, 60, 60},
                                      Rect{940, 740, 60, 60}, Rect{0, 0, 1000, 800}, Rect{400, 300, 200, 200}}) {
            ScreenshotEditorOptions options = CanvasUser::screenCapture();
            options.toolbarImplementation = look;
            options.content.captureRect = selection;
            options.visibleFrame = {0, 40, 1000, 760};
            CanvasUser user(options);
            user.choose(AnnotationTool::text);
            user.choose(text(L10nKey::toolbarStyle));
            const std::vector<Rect> bars = shownBars(user.canvas);
            ASSERT_EQ(bars.size(), 3U);
            for (std::size_t i = 0; i < bars.size(); ++i) {
                EXPECT_TRUE((Rect{24, 64, 952, 712}).contains(bars[i]));
                for (std::size_t j = 0; j < i; ++j)
                    EXPECT_FALSE(bars[i].intersects(bars[j]));
            }
        }
    }
}

TEST(CanvasLayout, barsAboveThePictureDoNotCoverIt)
{
    const CanvasBars bars{.room = {{24, 24, 952, 752}, {24, 24, 952, 752}},
                          .selection = {100, 60, 800, 400},
                          .sizes = {{700, 48}, {300, 48}, {220, 48}, {}}};
    const PerBar<Rect> frames = barFrames(bars);
    for (const Rect &frame : {frames.toolbar, frames.options, frames.colors})
        EXPECT_FALSE(frame.intersects(bars.selection));
}

TEST(CanvasLayout, theToolbarStandsWhereItWasDraggedWithinItsRoom)
{
    CanvasBars bars{.room = {{24, 24, 952, 752}, {24, 24, 952, 752}},
                    .selection = {100, 100, 400, 300},
                    .sizes = {.toolbar = {500, 40}, .options = {}, .colors = {}, .colorPicker = {}},
                    .toolbarOrigin = {}};
    EXPECT_EQ(barFrames(bars).toolbar, (Rect{50, 48, 500, 40}));
    bars.toolbarOrigin = Point{900, -50};
    EXPECT_EQ(barFrames(bars).toolbar, (Rect{476, 24, 500, 40}));
    bars.room.toolbar = {24, 24, 300, 752};
    EXPECT_EQ(barFrames(bars).toolbar.x, 24);
}
