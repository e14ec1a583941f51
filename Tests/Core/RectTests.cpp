#include "Geometry/Rect.h"
#include "Preferences/AppPreferences.h"

#include <gtest/gtest.h>

using namespace duzedi;

TEST(Rect, minimumEdgesAreInsideAndMaximumEdgesOutside)
{
    const Rect rect{10, 20, 30, 40};
    EXPECT_TRUE(rect.contains(Point{10, 20}));
    EXPECT_FALSE(rect.contains(Point{40, 30}));
    EXPECT_FALSE(rect.contains(Point{20, 60}));
}

TEST(Rect, rectanglesThatOnlyTouchDoNotIntersect)
{
    EXPECT_FALSE((Rect{0, 0, 10, 10}).intersects({10, 0, 10, 10}));
    EXPECT_EQ((Rect{0, 0, 10, 10}).intersection({5, -5, 10, 10}), (Rect{5, 0, 5, 5}));
}

TEST(Rect, integralGrowsToWholeNumbers)
{
    EXPECT_EQ((Rect{-0.5, 1.2, 2, 2}).integral(), (Rect{-1, 1, 3, 3}));
}

TEST(Rect, insettingTooMuchLeavesNothing)
{
    EXPECT_TRUE((Rect{0, 0, 10, 10}).insetBy(6, 0).isEmpty());
    EXPECT_EQ((Rect{0, 0, 10, 10}).insetBy(-1, 2), (Rect{-1, 2, 12, 6}));
}

TEST(TextEnum, namesAndCasesMatch)
{
    EXPECT_EQ(rawValue(GlobalHotkeyAction::visualLibrary), QStringLiteral("visualLibrary"));
    EXPECT_EQ(fromRawValue<AppLanguage>(u"zh-Hant"), AppLanguage::traditionalChinese);
    EXPECT_FALSE(fromRawValue<AppLanguage>(u"zh-hant"));
    EXPECT_EQ(allCases<AppLanguage>().size(), 10u);
}
