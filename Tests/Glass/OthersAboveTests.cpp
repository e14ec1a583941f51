#include "Glass/FloatingWindow.h"
#include "Glass/OthersAbove.h"
#include "Support/OtherProgram.h"
#include "Support/VirtualDesktop.h"
#include "Support/WaitUntil.h"

#include <gtest/gtest.h>

#include <optional>

using namespace duzedi;
using namespace duzedi::testing;

TEST(OthersAbove, CanBeSeenOnlyAsLongAsItLives)
{
    FloatingWindow own({800, 600});
    own.present();
    ASSERT_TRUE(waitUntil([&] { return own.isActiveWindow(); }));
    const QPoint center = own.mapToGlobal(own.rect().center());
    OtherProgram question({.pixels = {center - QPoint(100, 50), QSize(200, 100)}, .title = "Password"});
    const auto canBeSeen = [&] {
        return VirtualDesktop::shared().screenshot().pixel(center) == question.content().pixel(100, 50);
    };
    EXPECT_FALSE(canBeSeen());

    std::optional<OthersAbove> others(std::in_place);
    EXPECT_TRUE(waitUntil([&] {
        question.raise();
        return canBeSeen();
    }));
    others.reset();
    EXPECT_TRUE(waitUntil([&] { return !canBeSeen(); }));
}
