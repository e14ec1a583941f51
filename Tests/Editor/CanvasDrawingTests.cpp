#include "CanvasUser.h"

#include "Editor/Canvas/CanvasAnnotations.h"
#include "Editor/Canvas/TextPlace.h"
#include "Editor/Input/CanvasCursor.h"
#include "Editor/Input/ClosingGuard.h"
#include "Editor/Input/SelectionAdjusting.h"
#include "Editor/Painting/AnnotatedImage.h"
#include "Glass/BackgroundColorPickerPopoverView.h"
#include "Shell/Texts/LocalizationStore.h"

#include <QPushButton>

#include <gmock/gmock.h>

using namespace duzedi;
using duzedi::testing::CanvasUser;

namespace {

/// The pixel that `CanvasUser::screenCapture` has at a place of the screen, y counted upwards.
QRgb screenPixel(int x, int y)
{
    return CanvasUser::screenCapture().content.fullSnapshotImage.pixel(x, 799 - y);
}

}

TEST(CanvasDrawing, everyToolDrawsItsAnnotationAndEachIsOneStep)
{
    CanvasUser user;
    const std::vector<AnnotationTool> tools{
        AnnotationTool::shape, AnnotationTool::arrow,       AnnotationTool::line,  AnnotationTool::redaction,
        AnnotationTool::brush, AnnotationTool::highlighter, AnnotationTool::number};
    double y = 120;
    for (const AnnotationTool tool : tools) {
        user.choose(tool);
        user.drag({{150, y}, {200, y + 10}, {250, y + 20}});
        y += 40;
    }
    ASSERT_EQ(user.state().annotations.size(), tools.size());
    EXPECT_EQ(user.annotation<RectangleAnnotation>(0).rect, (Rect{50, 20, 100, 20}));
    EXPECT_EQ(user.annotation<ArrowAnnotation>(1).end, (Point{150, 80}));
    EXPECT_EQ(user.annotation<LineAnnotation>(2).start, (Point{50, 100}));
    EXPECT_EQ(user.annotation<RedactionAnnotation>(3).rect, (Rect{50, 140, 100, 20}));
    EXPECT_EQ(user.annotation<StrokeAnnotation>(4).points.size(), 3U);
    EXPECT_EQ(user.annotation<StrokeAnnotation>(5).mode, StrokeMode::highlighter);
    EXPECT_EQ(user.annotation<NumberAnnotation>(6).center, (Point{50, 260}));

    for (std::size_t left = tools.size(); left > 0; --left)
        user.keys({"Ctrl+Z"});
    EXPECT_TRUE(user.state().annotations.empty());
}

TEST(CanvasDrawing, whatIsTooSmallIsDroppedAndWhatLeavesTheImageEndsAtItsEdge)
{
    CanvasUser user;
    for (const AnnotationTool tool : {AnnotationTool::shape, AnnotationTool::arrow, AnnotationTool::brush}) {
        user.choose(tool);
        user.click({300, 300});
        EXPECT_TRUE(user.state().annotations.empty());
    }
    user.choose(AnnotationTool::line);
    user.drag({{450, 300}, {900, 300}});
    EXPECT_EQ(user.annotation<LineAnnotation>().end, (Point{400, 200}));
}

TEST(CanvasDrawing, handlesAndBodiesAreDraggedAndOneStepBringsTheOldShapeBack)
{
    CanvasUser user;
    user.choose(AnnotationTool::shape);
    user.drag({{200, 200}, {300, 260}});
    const RectangleAnnotation drawn = user.annotation<RectangleAnnotation>();
    struct Gesture {
        Point from, to;
        Rect result;
    };
    for (const auto &[from, to, result] :
         {Gesture{{200, 200}, {180, 190}, {80, 90, 120, 70}}, Gesture{{300, 230}, {320, 999}, {100, 100, 120, 60}},
          Gesture{{300, 260}, {0, 0}, {100, 100, 6, 6}}, Gesture{{200, 245}, {210, 255}, {110, 110, 100, 60}}}) {
        user.drag({from, to});
        EXPECT_EQ(user.annotation<RectangleAnnotation>().rect, result);
        user.keys({"Ctrl+Z"});
        EXPECT_EQ(user.annotation<RectangleAnnotation>(), drawn);
    }
}

TEST(CanvasDrawing, aStrokeBegunOnARedactionLeavesThatInPlace)
{
    CanvasUser user;
    user.choose(AnnotationTool::redaction);
    user.drag({{200, 200}, {300, 260}});
    const auto first = user.annotation<RedactionAnnotation>();
    std::size_t count = 1;
    for (const AnnotationTool tool : {AnnotationTool::redaction, AnnotationTool::arrow}) { // also when it is selected
        if (tool != AnnotationTool::redaction)
            user.choose(tool);
        user.drag({{250, 230}, {350, 300}});
        ASSERT_EQ(user.state().annotations.size(), ++count);
        EXPECT_EQ(user.annotation<RedactionAnnotation>(), first);
    }
    user.click({210, 210});
    EXPECT_EQ(user.state().selectedAnnotationID, first.id);
}

TEST(CanvasDrawing, endsOfLinesAndMarkersHaveHandlesToo)
{
    CanvasUser user;
    user.choose(AnnotationTool::arrow);
    user.drag({{150, 150}, {250, 150}});
    user.drag({{250, 150}, {250, 250}});
    EXPECT_EQ(user.annotation<ArrowAnnotation>().start, (Point{50, 50}));
    EXPECT_EQ(user.annotation<ArrowAnnotation>().end, (Point{150, 150}));

    user.choose(AnnotationTool::number);
    user.click({400, 300});
    user.drag({{414, 314}, {442, 342}}); // a corner of its square
    EXPECT_EQ(user.annotation<NumberAnnotation>(1).diameter, 56);
    EXPECT_EQ(user.annotation<NumberAnnotation>(1).center, (Point{314, 214}));
}

TEST(CanvasDrawing, aStrokeInProgressIsPartOfTheResult)
{
    CanvasUser user;
    user.choose(AnnotationTool::arrow);
    user.press({100, 200});
    user.move({200, 250});
    EXPECT_EQ(user.canvas.finishEditing().annotations.size(), 1U);
    user.release({200, 250});
    EXPECT_EQ(user.state().annotations.size(), 1U);
}

TEST(CanvasDrawing, thePointerTellsWhatAPressWouldDo)
{
    CanvasUser user;
    const auto cursor = [&](Point point) { return canvasCursor(user.state(), point); };
    EXPECT_EQ(cursor({300, 200}), Qt::OpenHandCursor);
    EXPECT_EQ(cursor({102, 98}), Qt::CrossCursor); // a handle
    EXPECT_EQ(cursor({50, 50}), Qt::ArrowCursor);
    user.choose(AnnotationTool::text);
    EXPECT_EQ(cursor({300, 200}), Qt::CrossCursor);
    user.click({200, 200});
    EXPECT_EQ(cursor({300, 300}), Qt::IBeamCursor);
    const TextChromeGeometry chrome = textChromeInView(user.state(), user.state().activeText->item);
    EXPECT_EQ(cursor(chrome.contentRect.center()), Qt::IBeamCursor);
    EXPECT_EQ(cursor(chrome.resizeHandleRect.center()), Qt::SizeHorCursor);
    EXPECT_EQ(cursor({chrome.borderRect.minX() + 2, chrome.borderRect.midY()}), Qt::OpenHandCursor);
}

TEST(CanvasDrawing, onlyTheBarePictureTakesDoubleClicks)
{
    CanvasState state = initialCanvasState(CanvasUser::screenCapture().content, {});
    cutBaseImage(state);
    Clipboard clipboard;
    TextInput text(state, clipboard, nullptr, [] {});
    AnnotatingMode mode(state, text);
    const auto isDoubleClick = [&](Point point, Qt::MouseButton button) {
        const auto outcome = mode.press({.point = point, .clickCount = 2, .button = button});
        mode.release();
        return outcome == CanvasMode::Outcome::doubleClickedPicture;
    };
    EXPECT_FALSE(isDoubleClick({300, 300}, Qt::LeftButton)) << "its first click went elsewhere";
    for (const auto button : {Qt::LeftButton, Qt::RightButton}) {
        EXPECT_TRUE(isDoubleClick({300, 300}, button));
        EXPECT_FALSE(isDoubleClick({50, 50}, button));
    }
    appendNumberAnnotation(state, {200, 200});
    for (const auto button : {Qt::LeftButton, Qt::RightButton})
        EXPECT_FALSE(isDoubleClick({300, 300}, button));
}

TEST(CanvasDrawing, aTextTurnsAndWrapsByItsHandlesAroundItsFirstLetter)
{
    CanvasUser user;
    user.choose(AnnotationTool::text);
    user.click({200, 300});
    user.type(QStringLiteral("two words"));
    user.keys({"Escape"});
    const auto chrome = [&] { return textChromeInView(user.state(), user.annotation<TextAnnotation>()); };
    const auto topLeft = [&] { return Point{chrome().contentRect.minX(), chrome().contentRect.maxY()}; };
    const Point corner = topLeft();
    const double height = chrome().contentRect.height;
    const Point handle = chrome().resizeHandleRect.center();
    user.drag({handle, handle - Point{40, 0}});
    EXPECT_DOUBLE_EQ(chrome().contentRect.height, 2 * height);
    EXPECT_NEAR(distance(topLeft(), corner), 0, 1e-9);

    const Point center = chrome().rotationCenter;
    user.drag({chrome().rotateHandleRect.center(), center + Point{100, 2}});
    EXPECT_DOUBLE_EQ(user.annotation<TextAnnotation>().rotation, -std::numbers::pi / 2);
    user.keys({"Ctrl+Z", "Ctrl+Z"});
    EXPECT_EQ(user.annotation<TextAnnotation>().rotation, 0);
    EXPECT_FALSE(user.annotation<TextAnnotation>().layoutWidth);
}

TEST(CanvasDrawing, aChosenColourIsRememberedAndOneTriedOutIsOneStep)
{
    CanvasUser user;
    AppPreferences stored;
    user.canvas.onUpdatePreferences = [&](const PreferencesChange &change) { change(stored); };
    user.choose(AnnotationTool::text);
    user.click({200, 300});
    user.type(QStringLiteral("a"));
    user.keys({"Escape"});
    const QColor before = user.annotation<TextAnnotation>().color;

    user.choose(text(L10nKey::toolbarStyle));
    user.choose(text(L10nKey::toolbarMoreColors));
    const auto *picker = user.canvas.findChild<BackgroundColorPickerPopoverView *>();
    ASSERT_TRUE(picker && picker->isVisible());
    picker->onColorChange(Qt::green);
    picker->onColorChange(QColor(1, 2, 3));
    EXPECT_FALSE(stored.lastAnnotationColorHex);
    user.click({450, 120}); // closes the picker, and does nothing else
    EXPECT_EQ(user.annotation<TextAnnotation>().color, QColor(1, 2, 3));
    EXPECT_EQ(stored.lastAnnotationColorHex, QStringLiteral("#010203"));
    EXPECT_FALSE(user.state().activeText);
    user.keys({"Ctrl+Z"});
    EXPECT_EQ(user.annotation<TextAnnotation>().color, before);
}

TEST(CanvasDrawing, aStrayDoubleClickAndAnEscapeFromThePickerThrowNothingAway)
{
    CanvasUser user;
    int cancelled = 0;
    user.canvas.onCancel = [&] { ++cancelled; };
    while (cancelled == 0) // not in the first moment
        user.doubleClick({300, 200});
    cancelled = 0;
    user.choose(AnnotationTool::number);
    user.click({200, 300});
    user.choose(AnnotationTool::number); // away again
    user.doubleClick({300, 200});
    user.choose(text(L10nKey::toolbarStyle));
    user.choose(text(L10nKey::toolbarMoreColors));
    user.keys({"Escape"});
    EXPECT_EQ(cancelled, 0);
}

TEST(CanvasDrawing, theEyedropperTakesThePixelUnderThePointer)
{
    CanvasUser user;
    user.choose(text(L10nKey::toolbarStyle));
    user.choose(text(L10nKey::toolbarMoreColors));
    const auto *picker = user.canvas.findChild<BackgroundColorPickerPopoverView *>();
    const auto pick = [&](bool inScreenshotOnly, Point point) {
        picker->onStartEyedropper(inScreenshotOnly);
        user.click(point);
        return user.state().interactionMode == EditorInteractionMode::colorPicking;
    };
    EXPECT_FALSE(pick(false, {0, 800})); // the first row of the screen
    EXPECT_EQ(user.state().style.color.rgb(), screenPixel(0, 799));
    EXPECT_FALSE(pick(true, {321, 234}));
    EXPECT_EQ(user.state().style.color.rgb(), screenPixel(321, 233));
    EXPECT_TRUE(pick(true, {50, 50})) << "beside the screenshot there is nothing to pick";
    user.keys({"Escape"});
    EXPECT_EQ(user.state().interactionMode, EditorInteractionMode::annotation);
    bool isCancelled = false;
    user.canvas.onCancel = [&] { isCancelled = true; };
    user.keys({"Escape"});
    EXPECT_FALSE(picker->isVisible() || isCancelled) << "it closes the picker first";
    user.keys({"Escape"});
    EXPECT_TRUE(isCancelled);
}

TEST(CanvasSelection, annotationsStayOnWhatTheyMarkWhileTheRectangleChanges)
{
    CanvasUser user;
    user.choose(AnnotationTool::redaction);
    user.drag({{200, 200}, {240, 230}});
    user.choose(AnnotationTool::redaction); // puts it away
    ASSERT_EQ(user.state().phase, EditorPhase::adjustingSelection);
    user.drag({{100, 100}, {60, 50}}); // a corner
    user.drag({{300, 300}, {330, 290}}); // the whole
    EXPECT_EQ(user.state().displayedImageRect, (Rect{90, 40, 440, 350}));
    EXPECT_EQ(imageRectToViewRect(user.state(), user.annotation<RedactionAnnotation>().rect), (Rect{200, 200, 40, 30}));

    const auto saved = renderAnnotatedImage(user.canvas.finishEditing());
    ASSERT_TRUE(saved);
    EXPECT_EQ(saved->size(), QSize(440, 350));
    EXPECT_EQ(saved->pixel(0, 349), screenPixel(90, 40));
    EXPECT_NE(saved->pixel(120, 349 - 165), screenPixel(210, 205)) << "still hidden";

    user.choose(AnnotationTool::shape);
    user.keys({"Ctrl+Z"});
    EXPECT_TRUE(user.state().annotations.empty());
}

TEST(CanvasSelection, onlyARegionIsEverCutFromTheScreenAgain)
{
    for (const bool isWindow : {false, true}) {
        ScreenshotEditorOptions options = CanvasUser::screenCapture();
        options.content.selectionImage = QImage(400, 300, QImage::Format_RGB32);
        options.content.selectionImage->fill(Qt::magenta);
        options.content.isExistingImage = !isWindow;
        if (isWindow)
            options.content.captureSource.windowID = 1;
        CanvasUser user(options);
        user.choose(AnnotationTool::shape);
        user.choose(AnnotationTool::shape);
        user.drag({{100, 100}, {60, 50}});
        user.drag({{300, 300}, {330, 290}});
        EXPECT_EQ(user.state().displayedImageRect, options.content.captureRect);
        EXPECT_EQ(renderAnnotatedImage(user.canvas.finishEditing())->pixelColor(1, 1), QColor(Qt::magenta));
    }
}

TEST(ClosingGuard, lateKeysAndClicksCloseTheEditorAndEarlyOnesDoNot)
{
    using namespace std::chrono_literals;
    CanvasState annotating;
    annotating.phase = EditorPhase::annotating;
    CanvasState adjusting = annotating;
    adjusting.phase = EditorPhase::adjustingSelection;
    CanvasState dragging = annotating;
    dragging.interaction = {InteractionState::Drawing{}};
    const auto allows = [](const CanvasState &state, const char *source, std::chrono::milliseconds elapsed) {
        return ClosingGuard::allowsClosingActionFromUserInput(state, QString::fromLatin1(source), elapsed);
    };
    EXPECT_FALSE(allows(annotating, "toolbar", 349ms));
    EXPECT_TRUE(allows(annotating, "hotkey", 350ms));
    for (const CanvasState &state : {adjusting, dragging}) {
        EXPECT_FALSE(allows(state, "hotkey", 1s));
        EXPECT_FALSE(allows(state, "keyDown", 1s));
        EXPECT_TRUE(allows(state, "registeredHotkey", 1s));
    }
}
