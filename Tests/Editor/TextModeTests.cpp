#include "CanvasUser.h"
#include "Support/WaitUntil.h"

#include <QClipboard>
#include <QFile>
#include <QGuiApplication>
#include <QPainter>
#include <QPlainTextEdit>
#include <QStandardPaths>

#include <gtest/gtest.h>

using namespace duzedi;
using namespace duzedi::testing;

namespace {

/// A screenshot whose upper left word is at (120, 380) of the view.
ScreenshotEditorOptions captureOf(const QStringList &lines)
{
    ScreenshotEditorOptions options = CanvasUser::screenCapture();
    QImage &screen = options.content.fullSnapshotImage;
    screen.fill(Qt::white);
    QPainter painter(&screen);
    QFont font(QStringLiteral("Noto Sans"));
    font.setPixelSize(20);
    painter.setFont(font);
    double baseline = 427;
    for (const QString &line : lines) {
        painter.drawText(QPointF(120, baseline), line);
        baseline += 50;
    }
    return options;
}

QString panelText(const CanvasUser &user)
{
    return user.canvas.findChild<QPlainTextEdit *>()->toPlainText();
}

QString clipboardText()
{
    return QGuiApplication::clipboard()->text();
}

}

TEST(TextMode, selectsAndCopiesWords)
{
    CanvasUser user(captureOf({"Open the window", "and close it"}));
    user.keys({"Ctrl+Alt+O"});
    ASSERT_TRUE(waitUntil([&] { return panelText(user) == "Open the window\n\nand close it"; }));

    user.drag({{180, 380}, {200, 360}, {140, 330}}); // from "the" to "and"
    EXPECT_EQ(panelText(user), "the window\nand");
    user.keys({"Ctrl+C"});
    EXPECT_EQ(clipboardText(), "the window\nand");

    user.doubleClick({140, 330});
    user.keys({"Ctrl+C"});
    EXPECT_EQ(clipboardText(), "and close it");

    user.doubleClick({600, 200}); // beside the text
    user.keys({"Ctrl+C"});
    EXPECT_EQ(clipboardText(), "Open the window\n\nand close it");

    user.choose(AnnotationTool::arrow);
    EXPECT_EQ(user.state().interactionMode, EditorInteractionMode::annotation);
    EXPECT_FALSE(user.canvas.findChild<QPlainTextEdit *>()->isVisible());
}

TEST(TextMode, copiesAsSoonAsTheTextIsKnown)
{
    QGuiApplication::clipboard()->clear();
    CanvasUser user(captureOf({"Open the window"}));
    user.keys({"Ctrl+Alt+O", "Ctrl+C"});
    EXPECT_TRUE(waitUntil([] { return clipboardText() == "Open the window"; }));
}

TEST(TextMode, offersTextThatNeedsNoTranslation)
{
    CanvasUser user(captureOf({"Open the window"}));
    user.keys({"Ctrl+Alt+T"});
    EXPECT_TRUE(waitUntil([&] { return panelText(user) == "Open the window"; })) << panelText(user).toStdString();
}

TEST(TextMode, readsNothingThatIsHidden)
{
    CanvasUser user(captureOf({"Call this number", "555 0199 234"}));
    user.choose(AnnotationTool::redaction);
    user.drag({{105, 345}, {400, 310}});
    user.keys({"Ctrl+Alt+O"});
    EXPECT_TRUE(waitUntil([&] { return panelText(user) == "Call this number"; })) << panelText(user).toStdString();
}

TEST(TextMode, forgetsWhatIsHiddenAgain)
{
    CanvasUser user(captureOf({"Call this number", "555 0199 234"}));
    user.choose(AnnotationTool::redaction);
    user.drag({{105, 345}, {400, 310}});
    user.keys({"Delete", "Ctrl+Alt+O"});
    ASSERT_TRUE(waitUntil([&] { return panelText(user).contains("555"); }));
    user.keys({"Ctrl+Z", "Ctrl+C"});
    EXPECT_TRUE(waitUntil([&] { return clipboardText() == "Call this number"; })) << clipboardText().toStdString();
}

TEST(TextMode, leavesNoFileOfWhatWasRead)
{
    const QString kept = QStandardPaths::writableLocation(QStandardPaths::RuntimeLocation)
        + QStringLiteral("/Ruzidizo/ruzidizo-ocr-input.png");
    {
        CanvasUser user(captureOf({"555 0199 234"}));
        user.keys({"Ctrl+Alt+O"});
        ASSERT_TRUE(waitUntil([&] { return panelText(user) == "555 0199 234"; }));
        ASSERT_TRUE(QFile::exists(kept));
    }
    EXPECT_FALSE(QFile::exists(kept));
}
