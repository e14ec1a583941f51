#include "Screen/ScreenSpace.h"
#include "Selection/Magnifier.h"
#include "Selection/SelectionOverlayPainter.h"
#include "Selection/SelectionSnapDetector.h"

#include "Capture/CapturedWindowInfo.h"

#include <QPainter>

#include <gmock/gmock.h>
#include <random>

using namespace duzedi;

namespace {

QImage noise(QSize size)
{
    QImage image(size, QImage::Format_RGB32);
    std::mt19937 random(7);
    for (int y = 0; y < size.height(); ++y)
        for (int x = 0; x < size.width(); ++x)
            image.setPixel(x, y, random() | 0xff000000);
    return image;
}

/// Of any component of any pixel. Text is blended a little differently inside a clip.
int largestDifference(const QImage &a, const QImage &b)
{
    int largest = 0;
    for (int y = 0; y < a.height(); ++y) {
        for (qsizetype x = 0; x < 4 * a.width(); ++x)
            largest = std::max(largest, std::abs(a.constScanLine(y)[x] - b.constScanLine(y)[x]));
    }
    return largest;
}

/// What is painted must not depend on what was there before: else a drag leaves traces.
TEST(SelectionOverlayPainter, RepaintingTheDifferenceGivesTheWholePicture)
{
    for (const double scale : {1.0, 1.5, 1.75, 2.0}) {
        const Rect bounds{0, 0, 640, 480};
        const QImage picture = noise(QSize(640, 480) * scale);
        const SelectionOverlayPainter painter(
            {.bounds = bounds,
             .scale = scale,
             .picture = picture,
             .prompt = "Choose",
             .fullScreenHint = "F1 takes all",
             .magnifier = Magnifier(picture, bounds, scale, MagnifierVisualTheme::of(ColorScheme::dark))});
        const auto paint = [&](QImage &canvas, const QRegion &region, const SelectionScene &scene) {
            QPainter widget(&canvas);
            widget.setClipRegion(region);
            painter.paint(widget, region, scene);
        };
        const QRect all(0, 0, 640, 480);
        QImage canvas(picture.size(), QImage::Format_RGB32);
        canvas.setDevicePixelRatio(scale);
        QImage fresh = canvas;
        const SelectionSnapCandidate window{{33, 41, 300, 200}, {5}};
        const SelectionSnapCandidate card{{50, 60, 100, 90}, {}};
        const SelectionScene scenes[] = {
            {.pointer = Point{20, 30}},
            {.offered = window, .pointer = Point{40, 44}},
            {.offered = card, .pointer = Point{70, 71}},
            {.selection = {100, 101, 1, 30}, .pointer = Point{101, 131}},
            {.selection = {100, 101, 333, 207}, .pointer = Point{433, 308}},
            {.selection = {103, 101, 330, 207}, .pointer = Point{104, 200}, .colorFormat = MagnifierColorFormat::rgb},
            {.selection = {0, 0, 640, 480}, .pointer = Point{639, 1}},
            {.selection = {0, 0, 640, 480}},
            {},
        };
        SelectionScene shown;
        paint(canvas, all, shown);
        for (const SelectionScene &scene : scenes) {
            paint(canvas, painter.difference(shown, scene), scene);
            paint(fresh, all, scene);
            shown = scene;
            EXPECT_LE(largestDifference(canvas, fresh), 3) << "scale " << scale << ", scene " << &scene - scenes;
        }
    }
}

TEST(SelectionOverlayPainter, ThePromptMakesRoomForTheSelection)
{
    const QImage picture = noise({640, 480});
    const SelectionOverlayPainter painter({.bounds = {0, 0, 640, 480}, .picture = picture, .prompt = "Choose"});
    const QRect corner(15, 15, 60, 20);
    const auto showsCorner = [&](const Rect &selection) {
        QImage canvas(picture.size(), QImage::Format_RGB32);
        QPainter widget(&canvas);
        painter.paint(widget, picture.rect(), {.selection = selection});
        return canvas.copy(corner) == picture.copy(corner);
    };
    EXPECT_TRUE(showsCorner({-10, 100, 660, 390}));
    EXPECT_FALSE(showsCorner({200, 100, 300, 200}));
}

TEST(SelectionOverlayPainter, ThePromptStaysClearOfPanels)
{
    const QImage picture = noise({640, 480});
    const QRect panel(0, 0, 640, 32);
    const auto shownPanel = [&](QPointF corner, const QString &prompt) {
        const SelectionOverlayPainter painter(
            {.bounds = {0, 0, 640, 480}, .picture = picture, .corner = corner, .prompt = prompt});
        QImage canvas(picture.size(), QImage::Format_RGB32);
        QPainter widget(&canvas);
        painter.paint(widget, picture.rect(), {});
        return canvas.copy(panel);
    };
    EXPECT_EQ(shownPanel({0, 32}, "Choose"), shownPanel({0, 32}, {}));
    EXPECT_NE(shownPanel({}, "Choose"), shownPanel({}, {})) << "there is no panel";
}

TEST(Magnifier, ShowsAndReadsThePixelUnderThePointerAtEveryEdge)
{
    for (const double scale : {1.0, 1.5, 2.0}) {
        const QImage picture = noise(QSize(300, 240) * scale);
        const Rect bounds{0, 0, 300, 240};
        const Magnifier magnifier(picture, bounds, scale, MagnifierVisualTheme::of(ColorScheme::light));
        for (const QPoint pixel :
             {QPoint(0, 0), QPoint(picture.width() - 1, 0), QPoint(17, 30), QPoint(0, picture.height() - 1)}) {
            const Point pointer{(pixel.x() + 0.5) / scale, 240 - (pixel.y() + 0.5) / scale};
            const auto sample = magnifier.sample(pointer);
            ASSERT_TRUE(sample);
            EXPECT_EQ(sample->color(), picture.pixelColor(pixel));

            const QImage image = magnifier.image(pointer, MagnifierColorFormat::hex);
            const Rect frame = Magnifier::frame(pointer, bounds);
            const QPointF lensCenter =
                QPointF(frame.midX(), 240 - frame.minY() - 68) - magnifier.paintedRect(pointer).topLeft();
            EXPECT_EQ(image.pixelColor((lensCenter * scale).toPoint()), picture.pixelColor(pixel)) << scale;
        }
        EXPECT_EQ(magnifier.sample({300, 100}), std::nullopt);
    }
}

TEST(MagnifierColorSample, HasAShortAndALongForm)
{
    const MagnifierColorSample sample{12, 200, 7};
    EXPECT_EQ(sample.hexString(), "#0CC807");
    EXPECT_EQ(sample.rgbString(), "RGB(12, 200, 7)");
    EXPECT_EQ(sample.compactFormattedValue(MagnifierColorFormat::rgb), "12 200 7");
}

TEST(SelectionSnapDetector, FindsPanelsToThePixel)
{
    for (const double scale : {1.0, 2.0}) {
        QImage picture(QSize(1400, 900) * scale, QImage::Format_RGB32);
        picture.fill(QColor(240, 242, 246));
        picture.setDevicePixelRatio(scale);
        const QRect card(101, 87, 333, 251);
        const QRect photo(121, 107, 293, 117);
        const QRect dark(700, 300, 411, 377);
        QPainter painter(&picture);
        painter.setPen(Qt::black);
        painter.drawText(500, 100, "some words that are no rectangle");
        painter.fillRect(card, Qt::white);
        painter.fillRect(photo, QColor(40, 120, 200));
        painter.fillRect(dark, QColor(30, 32, 40));
        painter.fillRect(20, 400, 60, 60, Qt::red); // too small
        painter.end();
        picture.setDevicePixelRatio(1);

        std::vector<Rect> found;
        const ScreenInfo screen{.frame = {0, 0, 1400, 900}, .scale = scale, .pixels = picture.rect()};
        for (const SelectionSnapCandidate &candidate : SelectionSnapDetector::rectangleCandidates(picture, screen))
            found.push_back(candidate.rect);
        const auto upward = [](const QRect &rect) {
            return Rect(rect.x(), 900 - rect.y() - rect.height(), rect.width(), rect.height());
        };
        EXPECT_THAT(found, testing::UnorderedElementsAre(upward(card), upward(photo), upward(dark))) << scale;
    }
}

TEST(SelectionSnapDetector, OffersThePartOfAWindowThatTheScreenShows)
{
    const Rect second{1000, -200, 800, 600};
    const std::vector<CapturedWindowInfo> windows{
        {.id = 1, .bounds = {900, 0, 300, 200}},
        {.id = 2, .bounds = {100, 0, 300, 200}}, // on the other screen
        {.id = 3, .bounds = {1100, 0, 300, 71}}, // too low
    };
    EXPECT_THAT(SelectionSnapDetector::windowCandidates(windows, second),
                testing::ElementsAre(SelectionSnapCandidate{{0, 200, 200, 200}, {1}}));
}

}
