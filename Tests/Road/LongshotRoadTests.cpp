#include "Road.h"

#include <csignal>

using namespace duzedi;
using namespace duzedi::testing;

namespace {

constexpr QRect part(260, 160, 400, 250); // of the document, which doesn't scroll

struct LongshotRoad : Road {
    /// Until there is a frame, and the bar waits for a hand to scroll.
    QRect begin()
    {
        const qsizetype before = logged("longshot stable bottom");
        select("ctrl+alt+1", part);
        EXPECT_TRUE(waitUntil([&] { return logged("longshot stable bottom") > before; }));
        for (const DesktopWindow &window : windows()) {
            if (window.frame.width() >= 380 && window.frame.height() < 90)
                return window.frame;
        }
        ADD_FAILURE() << "no bar";
        return {};
    }
};

TEST_F(LongshotRoad, IsFinishedByItsShortcutAndCancelledWithoutATrace)
{
    const QRect bar = begin();
    input.click({bar.right() - 34, bar.center().y()});
    ASSERT_TRUE(waitUntil([&] { return windows().empty(); }));
    EXPECT_TRUE(exports().isEmpty());

    begin();
    input.key("ctrl+alt+1");
    waitForExport();
    EXPECT_TRUE(isSame(exported(), document(part)));
    ASSERT_TRUE(waitUntil([&] { return library().size() == 1; }));
    EXPECT_EQ(library().front().sourceApp, "Writer");
}

TEST_F(LongshotRoad, IsSavedWhenTheSessionEnds)
{
    begin();
    EXPECT_EQ(end(SIGTERM), 0);
    ASSERT_EQ(exports().size(), 1);
    EXPECT_TRUE(isSame(exported(), document(part)));
}

}
