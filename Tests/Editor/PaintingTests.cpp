#include "Editor/Canvas/CanvasAnnotations.h"
#include "Editor/Canvas/InitialCanvasState.h"
#include "Editor/Input/SelectionAdjusting.h"
#include "Editor/Painting/AnnotatedImage.h"
#include "Editor/Painting/CanvasPainter.h"
#include "Editor/Painting/EyedropperMagnifier.h"
#include "Editor/Painting/RepaintedRegion.h"
#include "Geometry/UpwardSpace.h"

#include <QPainter>

#include <gtest/gtest.h>

#include <functional>
#include <future>

using namespace duzedi;

namespace {

constexpr double margin = 20;

QImage picture()
{
    QImage image(300, 200, QImage::Format_RGB32);
    for (int y = 0; y < image.height(); ++y) {
        for (int x = 0; x < image.width(); ++x)
            image.setPixel(x, y, qRgb(x % 7 * 30, y % 5 * 40, 200));
    }
    return image;
}

template <typename Kind>
AnnotationItem item(Kind kind)
{
    kind.id = QUuid::createUuid();
    if constexpr (requires { kind.color; })
        kind.color = Qt::red;
    return {kind};
}

/// A canvas with one annotation of each kind.
CanvasState canvas(double scale = 1)
{
    CanvasState state;
    state.baseImage = picture();
    state.displayScale = scale;
    state.displayedImageRect = {margin, margin, 300 * scale, 200 * scale};
    state.viewSize = {300 * scale + 2 * margin, 200 * scale + 2 * margin};
    state.fullSnapshotImage = QImage(int(state.viewSize.width), int(state.viewSize.height), QImage::Format_RGB32);
    state.fullSnapshotImage.fill(Qt::gray);
    state.isExistingImage = true;
    state.phase = EditorPhase::annotating;
    state.annotations = {
        item(RectangleAnnotation{.rect = {10, 10, 50, 40}, .lineWidth = 3}),
        item(ArrowAnnotation{.start = {80, 10}, .end = {140, 60}, .lineWidth = 4}),
        item(ArrowAnnotation{.start = {150, 10}, .end = {200, 60}, .style = ArrowStyle::geometric, .lineWidth = 6}),
        item(LineAnnotation{.start = {210, 20}, .end = {290, 20}, .lineWidth = 4}),
        item(StrokeAnnotation{.points = {{210, 40}, {240, 60}, {280, 40}}, .lineWidth = 5}),
        item(TextAnnotation{.origin = {20, 80},
                            .text = QStringLiteral("Some text\nwraps here"),
                            .fontSize = 16,
                            .layoutWidth = 70,
                            .rotation = 0.3}),
        item(NumberAnnotation{.center = {150, 110}, .value = 12, .diameter = 28}),
        item(RedactionAnnotation{.rect = {200.4, 90.4, 61, 33}}),
    };
    return state;
}

void paint(QImage &view, const CanvasState &state, const QRegion &region)
{
    QPainter painter(&view);
    painter.setClipRegion(region);
    CanvasPainter().paint(painter, state, region);
}

QImage painted(const CanvasState &state)
{
    QImage view(int(state.viewSize.width), int(state.viewSize.height), QImage::Format_RGB32);
    paint(view, state, view.rect());
    return view;
}

/// How far apart the colours of two pictures are at most.
int largestDifference(const QImage &a, const QImage &b)
{
    int largest = 0;
    for (int y = 0; y < a.height(); ++y) {
        for (int x = 0; x < a.width(); ++x) {
            const QColor one = a.pixelColor(x, y);
            const QColor other = b.pixelColor(x, y);
            largest = std::max({largest, std::abs(one.red() - other.red()), std::abs(one.green() - other.green()),
                                std::abs(one.blue() - other.blue())});
        }
    }
    return largest;
}

/// The canvas without its border.
QImage inside(const QImage &view)
{
    return view.copy(view.rect().adjusted(22, 22, -22, -22));
}

/// What the loupe shows beside the middle of its lens.
QColor seenInLens(const BackgroundEyedropperSession &session, Point fromMiddle)
{
    constexpr Size view{400, 400};
    QImage canvas(400, 400, QImage::Format_RGB32);
    canvas.fill(Qt::white);
    const EyedropperMagnifier loupe{view};
    {
        QPainter painter(&canvas);
        loupe.paint(painter, session);
    }
    const Rect panel = loupe.frame(session.currentPointInView);
    const Point lens{panel.midX(), panel.minY() + 8 + 70};
    const QPointF seen = UpwardSpace{view.height}.down(lens + fromMiddle);
    return canvas.pixelColor(seen.toPoint());
}

}

TEST(AnnotatedImage, isTheScreenshotWhereNothingWasDrawn)
{
    CanvasState state = canvas();
    state.annotations.clear();
    EXPECT_EQ(renderAnnotatedImage(state), state.baseImage);
    state.baseImage = {};
    EXPECT_EQ(renderAnnotatedImage(state), tl::unexpected(ScreenshotEditorError::renderFailed));
}

TEST(AnnotatedImage, looksLikeTheCanvasAlsoFromAnotherThread)
{
    const CanvasState state = canvas();
    const QImage file = std::async(std::launch::async, [&] { return *renderAnnotatedImage(state); }).get();
    EXPECT_EQ(file.copy(file.rect().adjusted(2, 2, -2, -2)), inside(painted(state)));
}

TEST(AnnotatedImage, showsSmallTextsAsLargeAsTheCanvas)
{
    CanvasState state = canvas(0.5);
    state.annotations = {item(TextAnnotation{.origin = {20, 20}, .text = QStringLiteral("x"), .fontSize = 24})};
    const QImage legible = *renderAnnotatedImage(state);
    std::get<TextAnnotation>(state.annotations.front().payload).fontSize = 8;
    EXPECT_EQ(*renderAnnotatedImage(state), legible);
}

TEST(AnnotatedImage, aRedactionAlsoHidesWhatWasDrawnBefore)
{
    CanvasState state = canvas();
    state.annotations = {item(RedactionAnnotation{.rect = {50, 50, 80, 40}})};
    const QImage hidden = *renderAnnotatedImage(state);
    state.annotations.insert(state.annotations.begin(),
                             item(LineAnnotation{.start = {60, 70}, .end = {120, 70}, .lineWidth = 9}));
    EXPECT_EQ(*renderAnnotatedImage(state), hidden);
}

TEST(AnnotatedImage, aRedactionHidesTheLargeLettersOfAFineScreen)
{
    QImage words(480, 60, QImage::Format_RGB32);
    for (int y = 0; y < words.height(); ++y) {
        for (int x = 0; x < words.width(); ++x)
            words.setPixelColor(x, y, (x + 6) / 24 % 2 == 0 ? Qt::black : Qt::white);
    }
    CanvasContent content{.selectionImage = words, .screenFrame = {0, 0, 480, 60}, .pixelScale = 2};
    const CanvasState fresh = initialCanvasState(content, {});
    content.pixelScale = 1;
    content.isExistingImage = true;
    for (CanvasState state : {fresh, initialCanvasState(content, {})}) {
        for (const RedactionMode mode : {RedactionMode::blur, RedactionMode::mosaic}) {
            state.annotations = {item(RedactionAnnotation{.rect = {0, 0, 480, 60}, .mode = mode})};
            const QImage hidden = *renderAnnotatedImage(state);
            int changes = 0;
            for (int x = 100; x < 380; ++x)
                changes += std::abs(qGray(hidden.pixel(x, 30)) - qGray(hidden.pixel(x - 1, 30))) > 2;
            EXPECT_LE(changes, 280 / 24 + 1) << "in mode " << int(mode);
        }
    }
}

TEST(CanvasPainter, aTextStaysInPlaceWhenItIsFinished)
{
    for (const double rotation : {0.0, 0.4}) {
        for (const auto width : {std::optional<double>(), std::optional(90.0)}) {
            CanvasState typed = canvas(0.75);
            typed.annotations.clear();
            CanvasState finished = typed;
            const TextAnnotation text{.id = QUuid::createUuid(),
                                      .origin = {60, 50},
                                      .text = QString::fromUtf8("Typed text 文字\nin lines"),
                                      .color = Qt::red,
                                      .fontSize = 24,
                                      .layoutWidth = width,
                                      .rotation = rotation};
            typed.activeText = ActiveTextEdit{.item = text, .isCaretVisible = false};
            finished.annotations = {{text}};
            finished.selectedAnnotationID = text.id;
            EXPECT_EQ(painted(typed), painted(finished));
        }
    }
}

TEST(CanvasPainter, repaintingWhatChangedIsAsGoodAsRepaintingAll)
{
    const auto select = [](std::size_t index) {
        return [index](CanvasState &state) { selectAnnotation(state, state.annotations[index].id()); };
    };
    const auto move = [](std::size_t index) {
        return [index](CanvasState &state) { updateAnnotation(state, state.annotations[index].offsetBy(9.3, -4.6)); };
    };
    std::vector<std::function<void(CanvasState &)>> steps;
    for (std::size_t i = 0; i < canvas().annotations.size(); ++i) {
        steps.emplace_back(select(i));
        steps.emplace_back(move(i));
    }
    steps.emplace_back([](CanvasState &state) { deleteSelectedAnnotation(state); });
    steps.emplace_back(select(2));
    steps.emplace_back([](CanvasState &state) { deleteSelectedAnnotation(state); });
    steps.emplace_back([](CanvasState &state) { undoLastCommand(state); });
    steps.emplace_back([](CanvasState &state) {
        state.draft = item(ArrowAnnotation{.start = {20, 150}, .end = {200, 180}, .lineWidth = 20});
    });
    steps.emplace_back([](CanvasState &state) { state.draft = item(RedactionAnnotation{.rect = {90, 90, 50, 50}}); });
    steps.emplace_back([](CanvasState &state) {
        state.draft.reset();
        state.activeText = ActiveTextEdit{.item = {.origin = {100, 100}, .text = QStringLiteral("j"), .fontSize = 48}};
    });
    steps.emplace_back([](CanvasState &state) { state.activeText->composition.text = QStringLiteral("more"); });
    steps.emplace_back([](CanvasState &state) { state.activeText.reset(); });
    steps.emplace_back([](CanvasState &state) {
        state.isExistingImage = false;
        state.phase = EditorPhase::adjustingSelection;
    });
    for (const Rect &change : {Rect{7, -5, 0, 0}, Rect{-9, 3, 4, 6}, Rect{0, 0, -60, -40}}) {
        steps.emplace_back([change](CanvasState &state) {
            const Rect &rect = state.displayedImageRect;
            captureRect(state,
                        {rect.x + change.x, rect.y + change.y, rect.width + change.width, rect.height + change.height});
        });
    }
    steps.emplace_back([](CanvasState &state) { state.phase = EditorPhase::annotating; });

    for (const bool isEnhanced : {false, true}) {
        for (const double scale : {0.5, 1.0, 1.7}) {
            CanvasState state = canvas(scale);
            state.enhancesColors = isEnhanced;
            QImage view = painted(state);
            for (std::size_t i = 0; i < steps.size(); ++i) {
                const CanvasState before = state;
                steps[i](state);
                paint(view, state, repaintedRegion(before, state));
                // A scaled picture comes out a shade different when only a part of it is painted.
                ASSERT_LE(largestDifference(view, painted(state)), scale == 1 ? 0 : 4)
                    << "step " << i << " at scale " << scale;
            }
        }
    }
}

TEST(EyedropperMagnifier, staysInTheViewBesideThePointer)
{
    const EyedropperMagnifier magnifier{{1000, 800}};
    EXPECT_EQ(magnifier.frame({100, 100}), (Rect{120, 120, 156, 212}));
    EXPECT_EQ(magnifier.frame({950, 700}), (Rect{774, 468, 156, 212}));
}

TEST(EyedropperMagnifier, showsThePixelUnderThePointerInItsMiddleAlsoAtTheEdge)
{
    QImage image(100, 100, QImage::Format_RGB32);
    image.fill(Qt::blue);
    image.setPixelColor(2, 50, Qt::red);
    BackgroundEyedropperSession session{.sampledImage = image, .sampleFrameInView = {10, 10, 100, 100}};
    session.currentPointInView = Point{12, 60}; // of the third pixel of its row
    EXPECT_EQ(seenInLens(session, {3, 3}), QColor(Qt::red));
    EXPECT_EQ(seenInLens(session, {-3, -3}), QColor(Qt::red));
    EXPECT_EQ(seenInLens(session, {-12, 3}), QColor(Qt::blue));
    EXPECT_EQ(seenInLens(session, {-40, 3}), QColor(0xEC, 0xEC, 0xEC)) << "there is no picture";
}
