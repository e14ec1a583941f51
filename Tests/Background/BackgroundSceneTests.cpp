#include "Background/BackgroundPicture.h"
#include "Background/BackgroundScene.h"
#include "Geometry/UpwardSpace.h"

#include <gtest/gtest.h>

#include <array>

using namespace duzedi;

namespace {

constexpr QRgb red = 0xFFFF0000;

QImage plain(QSize size, QRgb color)
{
    QImage image(size, QImage::Format_RGB32);
    image.fill(color);
    return image;
}

/// Every second pixel another colour: blurred by any scaling.
QImage checkered(QSize size)
{
    QImage image = plain(size, red);
    for (int y = 0; y < size.height(); ++y) {
        for (int x = y % 2; x < size.width(); x += 2)
            image.setPixel(x, y, 0xFF00FF00);
    }
    return image;
}

BackgroundScene sceneFor(const QImage &picture, const BackgroundComposition &composition)
{
    return {.composition = composition, .layout = BackgroundLayout::make(sizeOf(picture.size()), composition)};
}

BackgroundComposition onSource(const BackgroundSource &source)
{
    BackgroundComposition composition;
    composition.source = source;
    return composition;
}

}

TEST(BackgroundScene, TheScreenshotStaysSharpInEveryFrame)
{
    const QImage picture = checkered({301, 203});
    const QRect middle(60, 60, 180, 80); // clear of the corners
    for (const auto style : allCases<BackgroundFrameStyle>()) {
        BackgroundComposition composition;
        composition.frameStyle = style;
        const BackgroundScene scene = sceneFor(picture, composition);
        const auto image = composeBackgroundImage(picture, scene);
        ASSERT_TRUE(image);
        const QPoint corner = scene.content().topLeft().toPoint();
        EXPECT_EQ(image->copy(middle.translated(corner)), picture.copy(middle)) << rawName(style);
    }
}

TEST(BackgroundScene, OnlyCornersAtTheCanvasEdgeAreSquare)
{
    const QImage picture = plain({300, 200}, red);
    BackgroundComposition composition = onSource({BackgroundSource::Transparent{}});
    composition.aspectPreset = {CanvasAspectPreset::Shape::automatic};
    composition.shadowStrength = 0;
    composition.alignment = CanvasAlignment::topTrailing;
    const auto corners = [&] {
        const BackgroundScene scene = sceneFor(picture, composition);
        const QImage shown = composeBackgroundImage(picture, scene)->copy(scene.content().toRect());
        return std::array{shown.pixel(0, 0) == red, shown.pixel(299, 0) == red, shown.pixel(0, 199) == red,
                          shown.pixel(299, 199) == red};
    };
    EXPECT_EQ(corners(), (std::array{true, true, false, true}));
    composition.padding = 0;
    EXPECT_EQ(corners(), (std::array{false, false, false, false}));
}

TEST(BackgroundScene, OnlyATransparentBackgroundLeavesHoles)
{
    const QImage picture = plain({200, 100}, red);
    BackgroundComposition composition = onSource({BackgroundSource::Transparent{}});
    composition.shadowStrength = 0;
    const auto bare = composeBackgroundImage(picture, sceneFor(picture, composition));
    ASSERT_TRUE(bare);
    EXPECT_EQ(bare->pixel(1, 1), 0U);
    EXPECT_EQ(bare->pixel(bare->rect().center()), red);
    for (const BackgroundSource &source : {BackgroundSource{BackgroundSource::Preset{"gone"}},
                                           BackgroundSource{BackgroundSource::CustomImage{"/gone.png"}}})
        EXPECT_FALSE(composeBackgroundImage(picture, sceneFor(picture, onSource(source)))->hasAlphaChannel());
}

TEST(BackgroundScene, ABlurredPictureReachesTheEdges)
{
    const QImage picture = plain({300, 200}, red);
    BackgroundComposition composition = onSource({BackgroundSource::DesktopWallpaper{}});
    composition.aspectPreset = {CanvasAspectPreset::Shape::landscape};
    composition.imageAdjustment.blurRadius = 36;
    composition.shadowStrength = 0;
    BackgroundScene scene = sceneFor(picture, composition);
    scene.picture = std::make_shared<const BackgroundPicture>(plain({640, 400}, 0xFF2040C0));
    const auto image = composeBackgroundImage(picture, scene);
    ASSERT_TRUE(image);
    for (const QPoint corner : {QPoint(0, 0), image->rect().topRight(), image->rect().bottomLeft(),
                                image->rect().bottomRight(), QPoint(image->width() / 2, 0)})
        EXPECT_EQ(image->pixel(corner), 0xFF2040C0);
}

TEST(BackgroundScene, ACanvasThatNoPictureCanHaveIsAnError)
{
    const QImage picture = plain({300, 200}, red);
    BackgroundComposition composition;
    for (const double width : {1e5, 1e300}) {
        composition.aspectPreset = CanvasAspectPreset::custom(width, 1);
        EXPECT_EQ(composeBackgroundImage(picture, sceneFor(picture, composition)).error(),
                  BackgroundError::canvasTooLarge);
    }
}
