#include "Road.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QLabel>
#include <QWidget>

#include <algorithm>
#include <csignal>

using namespace duzedi;
using namespace duzedi::testing;

namespace {

constexpr QRect part(260, 160, 400, 250); // of the document

struct ScreenshotRoad : Road { };

TEST_F(ScreenshotRoad, ASavedScreenshotIsAFileOnTheClipboardRememberedAndShown)
{
    openEditor(part);
    drawArrow(part, {300, 200}, {600, 380});
    input.key("ctrl+s");
    waitForExport();
    static_cast<void>(waitForCard());

    const QImage saved = exported();
    EXPECT_EQ(saved.size(), part.size());
    const QPoint onArrow = QPoint(450, 290) - part.topLeft();
    EXPECT_GT(saved.pixelColor(onArrow).red(), 200);
    EXPECT_TRUE(isSame(saved.copy(0, 0, 400, 30), document(part).copy(0, 0, 400, 30)));
    EXPECT_TRUE(waitUntil([&] { return isSame(clipboardImage(), saved); }));

    const QUrl file = QUrl::fromLocalFile(exports().front());
    ASSERT_TRUE(waitUntil([&] { return recentExports().size() == 1; }));
    EXPECT_EQ(recentExports().front().url, file);
    ASSERT_TRUE(waitUntil([&] { return library().size() == 1; }));
    EXPECT_EQ(library().front().url, file);
    EXPECT_EQ(library().front().summary, "Annual report");
    EXPECT_EQ(library().front().sourceApp, "Writer");
}

TEST_F(ScreenshotRoad, AQuickScreenshotIsACardThatCanBeSavedCopiedAnnotatedAndPinned)
{
    restartWith(R"({"closesPinnedScreenshotWithEscape": true})");
    select("ctrl+alt+7", part);
    clickCard(0);
    EXPECT_TRUE(waitUntil([&] { return isSame(clipboardImage(), document(part)); }));
    EXPECT_TRUE(exports().isEmpty());
    clickCard(1);
    waitForExport();
    EXPECT_TRUE(isSame(exported(), document(part)));
    EXPECT_TRUE(temporaryFiles().isEmpty());
    EXPECT_TRUE(waitUntil([&] { return recentExports().size() == 1; }));

    clickCard(2);
    waitForEditor();
    input.key("Escape");
    clickCard(3);
    const auto isPinned = [&] {
        const auto shown = windows();
        return shown.size() == 1 && shown.front().frame.contains(part);
    };
    EXPECT_TRUE(waitUntil(isPinned));
    EXPECT_TRUE(isSame(VirtualDesktop::shared().screenshot().copy(part.adjusted(20, 60, -20, -20)),
                       document(part.adjusted(20, 60, -20, -20))));
    input.key("Escape");
    EXPECT_TRUE(waitUntil([&] { return windows().empty(); }));
    EXPECT_EQ(exports().size(), 1);
}

TEST_F(ScreenshotRoad, TheTextOfAScreenshotIsReadSelectedAndCopied)
{
    QLabel page(QStringLiteral("Guests per day"));
    page.setStyleSheet(QStringLiteral("background: white; color: black; font-size: 24px; padding: 30px"));
    page.show();
    ASSERT_TRUE(waitUntil([&] { return page.isActiveWindow(); }));
    const QRect pixels(page.mapToGlobal(QPoint()), page.size());
    select("ctrl+alt+5", pixels);
    waitForEditor();
    ASSERT_TRUE(waitUntil([&] { return logged("editor text recognized lines=1") == 1; }));

    input.doubleClick(pixels.center());
    input.key("ctrl+c");
    EXPECT_TRUE(waitUntil([] { return QGuiApplication::clipboard()->text() == "Guests per day"; }));

    input.key("Escape"); // ends reading, not the screenshot
    input.key("ctrl+s");
    waitForExport();
}

TEST_F(ScreenshotRoad, TheWholeScreenAndAWindowBehindAnotherAreCaptured)
{
    input.key("ctrl+alt+4");
    waitForSelection();
    const QImage screen = VirtualDesktop::shared().screenshot();
    input.key("ctrl+a");
    waitForEditor();
    input.key("ctrl+s");
    waitForExport();
    EXPECT_EQ(exported().size(), screen.size());
    EXPECT_TRUE(isSame(exported().copy(program.pixels()), program.content()));

    const OtherProgram cover({.pixels = {500, 100, 500, 500}, .tint = 90, .title = "Cover"});
    input.move({300, 300});
    input.key("ctrl+alt+7");
    waitForSelection();
    // What would be captured is bright, the rest in the shade.
    const QPoint behind(220, 480);
    const QPoint beside(1100, 700);
    ASSERT_TRUE(waitUntil([&] {
        input.move({301, 300});
        input.move({300, 300});
        const QImage shown = VirtualDesktop::shared().screenshot();
        return shown.pixelColor(beside) != exported().pixelColor(beside)
            && shown.pixelColor(behind) == program.content().pixelColor(behind - program.pixels().topLeft());
    }));
    input.click({300, 300});
    ASSERT_TRUE(waitUntil([&] { return temporaryFiles().size() == 1; }));
    end(SIGTERM);
    ASSERT_EQ(exports().size(), 2);
    EXPECT_TRUE(isSame(exported(1), program.content()));
    ASSERT_EQ(library().size(), 2);
    EXPECT_EQ(library().front().summary, "Annual report") << "not the window in front";
}

TEST_F(ScreenshotRoad, TheShortcutEndsASelectionAndANewScreenshotLosesNoOldOne)
{
    restartWith(R"({"allowNestedScreenshotHotkey": true})");
    input.key("ctrl+alt+4");
    waitForSelection();
    input.key("ctrl+alt+4");
    ASSERT_TRUE(waitUntil([&] { return windows().empty(); }));

    openEditor(part);
    const QRect other(300, 300, 200, 100);
    select("ctrl+alt+4", other);
    waitForEditor();
    input.key("ctrl+s");
    waitForExport();
    EXPECT_TRUE(isSame(exported(), document(other)));
    end(SIGTERM);
    ASSERT_EQ(exports().size(), 2);
    EXPECT_TRUE(isSame(exported(0), document(part)) || isSame(exported(1), document(part)));
}

TEST_F(ScreenshotRoad, AnEditorComesBackWhenAnotherCaptureIsCancelled)
{
    const auto isBar = [](const DesktopWindow &window) {
        return window.frame.width() > 200 && window.frame.height() < 90;
    };
    const auto bar = [&] {
        const auto shown = windows();
        const auto found = std::find_if(shown.begin(), shown.end(), isBar);
        return found == shown.end() ? QRect() : found->frame;
    };
    for (const QString entry : {"Scrolling Screenshot", "Record Area"}) {
        SCOPED_TRACE(entry.toStdString());
        const auto before = exports().size();
        const auto saved = logged("state=exportSuccess");
        openEditor(part);
        const auto selections = logged("selection overlay frame requested");
        choose(entry);
        ASSERT_TRUE(waitUntil([&] { return logged("selection overlay frame requested") > selections; }));
        waitForSelection();
        input.drag({300, 300}, {600, 450});
        ASSERT_TRUE(waitUntil([&] { return !bar().isNull(); }));
        const auto returns = logged("screenshot editor showWindow");
        if (entry == "Record Area")
            input.key("ctrl+alt+2");
        else
            input.click({bar().right() - 34, bar().center().y()});
        ASSERT_TRUE(waitUntil([&] { return logged("screenshot editor showWindow") > returns; }));
        waitForSelection(); // the editor is as large
        input.key("ctrl+s");
        ASSERT_TRUE(waitUntil([&] { return logged("state=exportSuccess") > saved; })); // no shortcut works until then
        ASSERT_EQ(exports().size(), before + 1);
        EXPECT_TRUE(isSame(exported(static_cast<int>(before)), document(part)));
    }
}

TEST_F(ScreenshotRoad, WhatIsSelectedInTheProgramInFrontIsPinnedElseTheCopiedText)
{
    QClipboard *clipboard = QGuiApplication::clipboard();
    QWidget window;
    window.show();
    ASSERT_TRUE(waitUntil([&] { return window.isActiveWindow(); }));
    clipboard->setText("selected", QClipboard::Selection);
    clipboard->setText("copied");

    const auto pins = [&](const QString &expected, QPoint place) {
        const auto before = windows().size();
        input.move(place);
        input.key("ctrl+alt+p");
        EXPECT_TRUE(waitUntil([&] { return windows().size() == before + 1; }));
        // Selected once more, it can be read.
        const QPoint line = windows().back().frame.topLeft() + QPoint(9, 62);
        input.drag(line, line + QPoint(200, 0));
        return waitUntil(
            [&] { return !clipboard->ownsSelection() && clipboard->text(QClipboard::Selection) == expected; });
    };
    EXPECT_TRUE(pins("selected", {900, 100}));
    const OtherProgram other({.pixels = {100, 600, 300, 200}, .title = "Without a selection"});
    input.click({200, 700});
    EXPECT_TRUE(pins("copied", {900, 500}));
}

}
