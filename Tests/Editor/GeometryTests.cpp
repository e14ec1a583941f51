#include "Editor/Model/ArrowGeometry.h"
#include "Editor/Model/ResizeGeometry.h"
#include "Editor/Model/Rotation.h"
#include "Editor/Model/TextChromeGeometry.h"

#include <gtest/gtest.h>

#include <numbers>

using namespace duzedi;

namespace {

constexpr double degree = std::numbers::pi / 180;

void expectNear(Point actual, Point expected)
{
    EXPECT_NEAR(actual.x, expected.x, 1e-6);
    EXPECT_NEAR(actual.y, expected.y, 1e-6);
}

}

TEST(ArrowGeometry, headsHaveTheirProportions)
{
    const ArrowGeometry straight = arrowGeometry({0, 0}, {100, 0}, ArrowStyle::geometric, 4);
    expectNear(straight.left, {83.2, 6.552});
    expectNear(*straight.notch, {90, 0});
    EXPECT_NEAR(straight.shaftLineWidth, 3.68, 1e-9);

    const ArrowGeometry brush = arrowGeometry({0, 0}, {100, 0}, ArrowStyle::brush, 4);
    ASSERT_EQ(brush.outlinePoints.size(), 8u);
    expectNear(brush.outlinePoints[0], {-3.6, 0});
    expectNear(brush.outlinePoints[2], {80.8, -3.87072});
    expectNear(brush.outlinePoints[5], {80.8, 6.912});
}

TEST(ArrowGeometry, theHeadOfAShortArrowFitsIt)
{
    const ArrowGeometry arrow = arrowGeometry({0, 0}, {20, 0}, ArrowStyle::geometric, 2);
    expectNear(arrow.left, {20 - 6.8, 3.1});
    const ArrowGeometry none = arrowGeometry({5, 5}, {5, 5}, ArrowStyle::brush, 4);
    expectNear(none.outlinePoints[3], {5, 5});
}

TEST(Rotation, anglesSnapToEighthsOfATurn)
{
    struct Case {
        double angle;
        double snapped;
    };
    for (const auto &[angle, snapped] :
         {Case{93, 90}, {97, 97}, {44, 45}, {363, 0}, {-180, 180}, {96, 90}, {-177, -177}, {-131, -135}, {176, 180}})
        EXPECT_NEAR(snappedAngle(angle * degree, 6) / degree, snapped, 1e-6) << angle;
}

TEST(Rotation, aGrowingBoxKeepsItsTopLeftCorner)
{
    const Rect box{10, 20, 100, 30};
    for (const double angle : {0.0, 30 * degree, 180 * degree}) {
        const Rect grown = Rect::at(originKeepingTopLeft(box, {140, 60}, angle), {140, 60});
        expectNear(rotated({grown.minX(), grown.maxY()}, grown.center(), angle),
                   rotated({box.minX(), box.maxY()}, box.center(), angle));
    }
}

TEST(ResizeGeometry, squaresKeepTheOppositeCornerOrEdge)
{
    const Rect square{0, 0, 40, 40};
    EXPECT_EQ(resizedSquare(square, ResizeCorner::bottomRight, {50, 70}, 16), (Rect{0, 0, 70, 70}));
    EXPECT_EQ(resizedSquare(square, ResizeCorner::bottomRight, {-10, -10}, 16), (Rect{0, 0, 16, 16}));
    EXPECT_EQ(resizedSquare(square, ResizeCorner::top, {0, -20}, 16), (Rect{-10, -20, 60, 60}));
    EXPECT_EQ(resizedSquare(square, ResizeCorner::topLeft, {10, 20}, 16), (Rect{10, 10, 30, 30}));
}

TEST(ResizeGeometry, edgesStopBeforeTheOppositeOnes)
{
    const Rect rect{10, 10, 50, 30};
    EXPECT_EQ(resizedRect(rect, ResizeCorner::left, {100, 0}, 6), (Rect{54, 10, 6, 30}));
    EXPECT_EQ(resizedRect(rect, ResizeCorner::topRight, {80, 0}, 6), (Rect{10, 0, 70, 40}));
}

TEST(ResizeGeometry, strokesLoseTheirCrowdedPoints)
{
    EXPECT_EQ(deduplicatedStrokePoints({{0, 0}, {0.3, 0}, {0.6, 0}, {0.9, 0}}), (std::vector<Point>{{0, 0}, {0.6, 0}}));
}

TEST(TextChromeGeometry, handlesAreHitBeforeTheTextAndTurnWithIt)
{
    const TextChromeGeometry upright = makeTextChromeGeometry({100, 100, 200, 40}, 0);
    EXPECT_EQ(upright.borderRect, (Rect{92, 94, 216, 52}));
    EXPECT_EQ(upright.rotateHandleRect, (Rect{194, 154, 12, 12}));
    EXPECT_EQ(hitTarget(upright, {299, 143}), TextChromeHit::deleteButton);
    EXPECT_EQ(hitTarget(upright, {150, 120}), TextChromeHit::content);
    EXPECT_EQ(hitTarget(upright, {95, 120}), TextChromeHit::border);
    EXPECT_EQ(hitTarget(upright, {80, 120}), std::nullopt);

    const TextChromeGeometry turned = makeTextChromeGeometry({100, 100, 200, 40}, 90 * degree);
    EXPECT_EQ(hitTarget(turned, {200, 228}), TextChromeHit::resizeHandle);
}
