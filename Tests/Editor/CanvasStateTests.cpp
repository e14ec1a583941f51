#include "Editor/Canvas/CanvasAnnotations.h"
#include "Editor/Canvas/CanvasHits.h"
#include "Editor/Canvas/CanvasStyle.h"
#include "Editor/Canvas/InitialCanvasState.h"
#include "Editor/Canvas/TextPlace.h"
#include "Editor/Model/AnnotationColorHistory.h"
#include "Editor/Model/AnnotationStyleMemory.h"

#include <gtest/gtest.h>

#include <cmath>
#include <numbers>

using namespace duzedi;

namespace {

AnnotationItem rectangle(const Rect &rect, double lineWidth = 4)
{
    return {RectangleAnnotation{.id = QUuid::createUuid(), .rect = rect, .color = Qt::red, .lineWidth = lineWidth}};
}

AnnotationItem text(const QString &content, Point origin = {50, 50})
{
    return {
        TextAnnotation{.id = QUuid::createUuid(), .origin = origin, .text = content, .color = Qt::red, .fontSize = 24}};
}

CanvasState canvas(double scale = 1)
{
    CanvasState state;
    state.baseImage = QImage(400, 300, QImage::Format_RGB32);
    state.displayScale = scale;
    state.displayedImageRect = {100, 50, 400 * scale, 300 * scale};
    state.viewSize = {1000, 800};
    state.phase = EditorPhase::annotating;
    return state;
}

}

TEST(CanvasState, viewPointsArePulledIntoTheImage)
{
    const CanvasState state = canvas(0.5);
    EXPECT_EQ(clampedImagePoint(state, {150, 100}), (Point{100, 100}));
    EXPECT_EQ(clampedImagePoint(state, {0, 5000}), (Point{0, 300}));
}

TEST(CanvasState, opensWhereTheCaptureWasTaken)
{
    CanvasContent content{.selectionImage = QImage(200, 100, QImage::Format_RGB32),
                          .captureRect = {1930, 60, 100, 50},
                          .screenFrame = {1920, 0, 1280, 720}};
    const CanvasState region = initialCanvasState(content, {});
    EXPECT_EQ(region.displayedImageRect, (Rect{10, 60, 100, 50}));
    EXPECT_EQ(region.displayScale, 0.5);
    EXPECT_EQ(region.phase, EditorPhase::adjustingSelection);
    content.captureSource.windowID = 7;
    EXPECT_EQ(initialCanvasState(content, {}).phase, EditorPhase::annotating);
}

TEST(CanvasState, aWindowOnAScaledScreenIsShownPixelForPixel)
{
    const CanvasState state = initialCanvasState({.selectionImage = QImage(642, 487, QImage::Format_RGB32),
                                                  .captureSource = {7},
                                                  .captureRect = {26, 302, 429, 325},
                                                  .screenFrame = {0, 0, 1066, 666},
                                                  .pixelScale = 1.5},
                                                 {});
    const Rect &shown = state.displayedImageRect;
    const auto isWhole = [](double pixels) { return std::abs(pixels - std::round(pixels)) < 1e-6; };
    EXPECT_TRUE(isWhole(shown.minX() * 1.5) && isWhole((666 - shown.maxY()) * 1.5));
    EXPECT_DOUBLE_EQ(shown.width * 1.5, 642);
    EXPECT_DOUBLE_EQ(shown.height * 1.5, 487);
}

TEST(CanvasState, aWindowThatReachesBeyondTheScreenIsShownWholeAndUndistorted)
{
    struct Case {
        QSize window;
        Rect visiblePart;
        Rect shown;
    };
    for (const Case &each : {Case{{900, 400}, {1500, 100, 420, 400}, {1020, 100, 900, 400}},
                             Case{{900, 400}, {0, 0, 300, 150}, {0, 0, 900, 400}},
                             Case{{3840, 1000}, {0, 80, 1920, 1000}, {0, 330, 1920, 500}}}) {
        const CanvasState state = initialCanvasState({.selectionImage = QImage(each.window, QImage::Format_RGB32),
                                                      .captureSource = {7},
                                                      .captureRect = each.visiblePart,
                                                      .screenFrame = {0, 0, 1920, 1080}},
                                                     {});
        EXPECT_EQ(state.displayedImageRect, each.shown);
    }
}

TEST(CanvasState, everythingKeepsItsPlaceOnTheSnapshotWhenTheScreenChanges)
{
    CanvasState state = initialCanvasState({.fullSnapshotImage = QImage(1280, 1000, QImage::Format_RGB32),
                                            .selectionImage = QImage(320, 200, QImage::Format_RGB32),
                                            .captureRect = {640, 500, 320, 200},
                                            .screenFrame = {0, 0, 1280, 1000}},
                                           {});
    state.resizeView({1920, 500});
    EXPECT_EQ(state.snapshotFrame(), (Rect{0, 0, 640, 500}));
    EXPECT_EQ(state.displayedImageRect, (Rect{320, 250, 160, 100}));
    EXPECT_EQ(viewToImage(state, {400, 300}), (Point{160, 100}));
    state.resizeView({1280, 1000});
    EXPECT_EQ(state.displayedImageRect, (Rect{640, 500, 320, 200}));
}

TEST(CanvasState, additionsAndDeletionsAreTakenBackInTurn)
{
    CanvasState state = canvas();
    for (const double x : {0, 50, 100})
        appendAnnotation(state, rectangle({x, 0, 20, 20}));
    const auto all = state.annotations;

    selectAnnotation(state, all[1].id());
    deleteSelectedAnnotation(state);
    EXPECT_EQ(state.annotations, (std::vector{all[0], all[2]}));
    EXPECT_FALSE(state.selectedAnnotationID);

    undoLastCommand(state);
    EXPECT_EQ(state.annotations, all);
    EXPECT_EQ(state.selectedAnnotationID, all[1].id());

    undoLastCommand(state);
    EXPECT_EQ(state.annotations, (std::vector{all[0], all[1]}));
    EXPECT_EQ(state.selectedAnnotationID, all[1].id());
}

TEST(CanvasState, aGestureIsOneStepAndNoneWhenNothingChanged)
{
    CanvasState state = canvas();
    appendAnnotation(state, rectangle({0, 0, 20, 20}));
    const AnnotationItem before = state.annotations[0];
    updateAnnotation(state, before.offsetBy(5, 0));
    updateAnnotation(state, before.offsetBy(9, 3));
    recordReplacement(state, before);
    undoLastCommand(state);
    EXPECT_EQ(state.annotations[0], before);

    const auto steps = state.undoStack.size();
    recordReplacement(state, before);
    EXPECT_EQ(state.undoStack.size(), steps);
}

TEST(CanvasState, markersCountOnFromTheHighest)
{
    CanvasState state = canvas();
    for (const std::int64_t value : {1, 5, 2})
        state.annotations.push_back({NumberAnnotation{.id = QUuid::createUuid(), .value = value}});
    appendNumberAnnotation(state, {10, 10});
    EXPECT_EQ(state.annotations.back().as<NumberAnnotation>()->value, 6);
}

TEST(CanvasStyle, aWidthGoesToTheSelectionElseToTheTool)
{
    CanvasState state = canvas();
    EXPECT_FALSE(chooseStrokeWidth(state, 5));

    state.selectedTool = AnnotationTool::brush;
    appendAnnotation(state, rectangle({0, 0, 20, 20}));
    EXPECT_EQ(currentStrokeWidth(state), state.annotations[0].as<RectangleAnnotation>()->lineWidth);
    EXPECT_EQ(chooseStrokeWidth(state, 25)->tool, AnnotationTool::shape);
    EXPECT_EQ(currentStrokeWidth(state), 20);
    EXPECT_EQ(state.annotations[0].as<RectangleAnnotation>()->lineWidth, 20);
    EXPECT_EQ(state.style.brushStrokeWidth, 4);

    appendAnnotation(state,
                     {StrokeAnnotation{.id = QUuid::createUuid(), .mode = StrokeMode::highlighter, .lineWidth = 14}});
    EXPECT_EQ(chooseStrokeWidth(state, 2.5)->tool, AnnotationTool::brush);
    EXPECT_EQ(state.annotations[1].as<StrokeAnnotation>()->lineWidth, 14);
    EXPECT_EQ(currentStrokeWidth(state), 3);
}

TEST(CanvasStyle, aColourChangesTheSelectedTextOnly)
{
    CanvasState state = canvas();
    appendAnnotation(state, rectangle({0, 0, 20, 20}));
    chooseColor(state, Qt::green, true);
    EXPECT_EQ(state.annotations[0].as<RectangleAnnotation>()->color, QColor(Qt::red));

    appendAnnotation(state, text(QStringLiteral("a")));
    EXPECT_EQ(state.style.color, QColor(Qt::red)) << "the text's own colour is the current one now";
    chooseColor(state, Qt::blue, false);
    chooseColor(state, Qt::green, true);
    undoLastCommand(state);
    EXPECT_EQ(state.annotations[1].as<TextAnnotation>()->color, QColor(Qt::blue));
}

TEST(CanvasHits, outlinesAreHitAroundTheirLineAtEveryZoom)
{
    for (const double scale : {0.5, 1.0, 2.0}) {
        const CanvasState state = canvas(scale);
        const AnnotationItem outline = rectangle({100, 100, 100, 100});
        const double reach = 4 / scale + 2;
        EXPECT_TRUE(annotationContains(state, outline, {100 - reach + 0.1, 150}));
        EXPECT_FALSE(annotationContains(state, outline, {100 - reach - 0.1, 150}));
        EXPECT_FALSE(annotationContains(state, outline, {150, 150}));
    }
}

TEST(CanvasHits, theUpperOfTwoAnnotationsIsHit)
{
    CanvasState state = canvas();
    appendAnnotation(state, rectangle({0, 0, 60, 60}));
    appendAnnotation(state, {RedactionAnnotation{.id = QUuid::createUuid(), .rect = {50, 0, 60, 60}}});
    EXPECT_EQ(annotationHit(state, {60, 30})->index, 1u);
    EXPECT_EQ(annotationHit(state, {0, 30})->index, 0u);
    EXPECT_FALSE(annotationHit(state, {30, 30}));
}

TEST(CanvasHits, aTurnedTextIsHitWhereItIsSeen)
{
    const CanvasState state = canvas();
    AnnotationItem item = text(QStringLiteral("A longer text"), {100, 150});
    const Rect box = textBox(*item.as<TextAnnotation>(), textLimits(state));
    const Point left{box.minX() + 3, box.midY()};
    const Point below{box.midX(), box.midY() - box.width / 2 + 3};
    EXPECT_TRUE(annotationContains(state, item, left));
    EXPECT_FALSE(annotationContains(state, item, below));
    std::get<TextAnnotation>(item.payload).rotation = std::numbers::pi / 2;
    EXPECT_FALSE(annotationContains(state, item, left));
    EXPECT_TRUE(annotationContains(state, item, below));
}

TEST(CanvasHits, handlesAnswerForTheSelectedAnnotation)
{
    CanvasState state = canvas();
    state.annotations = {rectangle({100, 100, 10, 10}),
                         {LineAnnotation{.id = QUuid::createUuid(), .start = {10, 10}, .end = {90, 10}}}};
    EXPECT_FALSE(selectedHandleHit(state, {200, 150}));
    selectAnnotation(state, state.annotations[0].id());
    EXPECT_EQ(std::get<ResizeCorner>(selectedHandleHit(state, {202, 152})->part), ResizeCorner::topLeft)
        << "the first of those that overlap";
    selectAnnotation(state, state.annotations[1].id());
    EXPECT_EQ(std::get<LinearAnnotationEndpoint>(selectedHandleHit(state, {190, 60})->part),
              LinearAnnotationEndpoint::end);
    EXPECT_FALSE(selectionHandleHit(state, {100, 50})) << "the selection is fixed while annotating";
}

TEST(AnnotationStyleMemory, widthsSizesAndColoursComeBack)
{
    AppPreferences preferences;
    EXPECT_EQ(AnnotationStyleMemory::rememberedStyle(preferences).textFontSize, 24);
    EXPECT_EQ(AnnotationStyleMemory::rememberedStyle(preferences).color.name(), QStringLiteral("#ff3b30"));

    AnnotationStyleMemory::rememberStrokeWidth(preferences, 6, AnnotationTool::arrow);
    AnnotationStyleMemory::rememberStrokeWidth(preferences, 9, AnnotationTool::highlighter);
    AnnotationStyleMemory::rememberTextFontSize(preferences, 20);
    AnnotationStyleMemory::rememberColor(preferences, QColor(1, 2, 3));
    const AnnotationStyle style = AnnotationStyleMemory::rememberedStyle(preferences);
    EXPECT_EQ(style.arrowStrokeWidth, 6);
    EXPECT_EQ(style.shapeStrokeWidth, 9);
    EXPECT_EQ(style.textFontSize, 16);
    EXPECT_EQ(style.color, QColor(1, 2, 3));
}

TEST(AnnotationColorHistory, newColoursComeFirstAndFixedOnesNever)
{
    using AnnotationColorHistory::updatedRecentHexes;
    const QStringList stored{QStringLiteral(" aa0000 "), QStringLiteral("##00BB00"), QStringLiteral("#ABCDE"),
                             QStringLiteral("#FFFFFF"), QStringLiteral("#0000CC")};
    EXPECT_EQ(updatedRecentHexes(stored, QColor(0, 0xBB, 0)),
              (QStringList{QStringLiteral("#00BB00"), QStringLiteral("#AA0000"), QStringLiteral("#0000CC")}));
    EXPECT_EQ(updatedRecentHexes(stored, Qt::white).size(), 3);

    QStringList recent;
    for (int blue = 0; blue < 7; ++blue)
        recent = updatedRecentHexes(recent, QColor(0, 0, blue));
    EXPECT_EQ(recent.size(), 5);
    EXPECT_EQ(recent.front(), QStringLiteral("#000006"));
}
