#include "CanvasUser.h"

#include "Editor/Canvas/TextPlace.h"
#include "Editor/Model/Rotation.h"
#include "Shell/Texts/LocalizationStore.h"

#include <QApplication>
#include <QInputMethodEvent>
#include <private/qinputmethod_p.h>
#include <qpa/qplatforminputcontext.h>

#include <gtest/gtest.h>

#include <numbers>

using namespace duzedi;
using duzedi::testing::CanvasUser;

namespace {

class CanvasTyping : public ::testing::Test {
protected:
    CanvasTyping()
    {
        user.choose(AnnotationTool::text);
        user.click({200, 300});
    }

    [[nodiscard]] QString typed() const { return user.state().activeText->item.text; }
    [[nodiscard]] QString selected() const
    {
        const auto [from, to] = std::minmax(user.state().activeText->caret, user.state().activeText->selectionAnchor);
        return typed().mid(from, to - from);
    }
    /// Where the letter at a position is seen, in view points.
    [[nodiscard]] Point letter(const TextAnnotation &text, int position) const
    {
        const auto block = textBlock(text, textLimits(user.state()));
        const Rect box = Rect::at(text.origin, block->size());
        return imageToView(user.state(),
                           rotated(box.origin() + block->caretRect(position).origin(), box.center(), text.rotation));
    }
    void compose(const QString &preedit, const QString &commit = {},
                 const QList<QInputMethodEvent::Attribute> &attributes = {})
    {
        QInputMethodEvent event(preedit, attributes);
        event.setCommitString(commit);
        QApplication::sendEvent(&user.canvas, &event);
    }

    CanvasUser user;
};

/// As some do, it goes on composing until it is told to forget, and then tells nobody.
class StubbornInputMethod : public QPlatformInputContext {
public:
    StubbornInputMethod() { QInputMethodPrivate::get(QGuiApplication::inputMethod())->testContext = this; }
    ~StubbornInputMethod() override { QInputMethodPrivate::get(QGuiApplication::inputMethod())->testContext = nullptr; }
    void reset() override { isComposing = false; }

    bool isComposing = true;
};

}

TEST_F(CanvasTyping, lettersStayWhereTheyWereTyped)
{
    const Point start = letter(user.state().activeText->item, 0);
    EXPECT_NEAR(distance(start, {200, 300}), 0, 1e-9);
    user.type(QStringLiteral("\n  first\nsecond line is longer \n"));
    const Point shown = letter(user.state().activeText->item, 3);
    user.keys({"Escape"});
    EXPECT_EQ(user.annotation<TextAnnotation>().text, QStringLiteral("first\nsecond line is longer"));
    EXPECT_NEAR(distance(letter(user.annotation<TextAnnotation>(), 0), shown), 0, 1e-6);

    // The same in a turned and wrapped text, with letters in the middle.
    const auto chrome = [&] { return textChromeInView(user.state(), user.annotation<TextAnnotation>()); };
    user.drag({chrome().resizeHandleRect.center(), chrome().resizeHandleRect.center() - Point{90, 0}});
    user.drag({chrome().rotateHandleRect.center(), chrome().rotationCenter + Point{50, 30}});
    const Point turned = letter(user.annotation<TextAnnotation>(), 0);
    user.doubleClick(chrome().rotationCenter);
    ASSERT_TRUE(user.state().activeText);
    user.keys({"Ctrl+Home", "End"});
    user.type(QStringLiteral(" of many words, and more"));
    const TextAnnotation last = user.state().activeText->item;
    EXPECT_NEAR(distance(letter(last, 0), turned), 0, 1e-6);
    user.keys({"Ctrl+Return"});
    EXPECT_EQ(user.annotation<TextAnnotation>(), last);
}

TEST_F(CanvasTyping, aFinishedTextGrowsDownwardsAndInsideThePicture)
{
    user.type(QStringLiteral("first\nsecond"));
    user.keys({"Escape"});
    const auto top = [&] {
        const auto &text = user.annotation<TextAnnotation>();
        return textBox(text, textLimits(user.state())).maxY();
    };
    const double before = top();
    user.choose(text(L10nKey::toolLargerFont));
    EXPECT_NEAR(top(), before, 1e-6);
    for (int i = 0; i < 3; ++i)
        user.choose(text(L10nKey::toolLargerFont));
    EXPECT_GE(user.annotation<TextAnnotation>().origin.y, -1e-6);
}

TEST_F(CanvasTyping, aTextAtTheEdgeMovesIntoThePictureAsItGrowsAndBackAsItShrinks)
{
    user.click({490, 110});
    const Point start = user.state().activeText->item.origin;
    user.type(QStringLiteral("invisible otherwise\nand below"));
    const Rect box =
        imageRectToViewRect(user.state(), textBox(user.state().activeText->item, textLimits(user.state())));
    EXPECT_TRUE(user.state().displayedImageRect.insetBy(-0.01, -0.01).contains(box));
    user.keys({"Ctrl+A", "Backspace"});
    EXPECT_NEAR(distance(user.state().activeText->item.origin, start), 0, 1e-6);
}

TEST_F(CanvasTyping, reopeningWithoutAChangeIsNoStepAndEmptyingDeletes)
{
    user.type(QStringLiteral("one"));
    user.click({200, 200});
    user.type(QStringLiteral("two"));
    user.keys({"Escape"});
    const std::vector<AnnotationItem> both = user.state().annotations;
    const std::size_t steps = user.state().undoStack.size();
    user.doubleClick({210, 310});
    user.type(QStringLiteral("x"));
    user.keys({"Backspace", "Escape"});
    EXPECT_EQ(user.state().annotations, both);
    EXPECT_EQ(user.state().undoStack.size(), steps);

    user.doubleClick({210, 310});
    user.keys({"Ctrl+A", "Delete", "Escape"});
    EXPECT_EQ(user.state().annotations, std::vector{both[1]});
    user.keys({"Ctrl+Z"});
    EXPECT_EQ(user.state().annotations, both);
}

TEST_F(CanvasTyping, keysMoveSelectAndDelete)
{
    struct Case {
        std::vector<const char *> keys;
        const char *text;
        const char *selected;
    };
    const char *original = "one two\nthree";
    double x = 200;
    for (const auto &[keys, text, selection] :
         {Case{{"Left", "Backspace"}, "one two\nthre", ""}, Case{{"Ctrl+Backspace"}, "one two\n", ""},
          Case{{"Home", "Delete"}, "one two\nhree", ""}, Case{{"Up", "Shift+Home"}, "one two\nthree", "one t"},
          Case{{"Ctrl+Home", "Ctrl+Right", "Shift+End"}, "one two\nthree", "two"},
          Case{{"Ctrl+Home", "Shift+Down"}, "one two\nthree", "one two\n"},
          Case{{"Shift+Left", "Shift+Left", "Left", "Backspace"}, "one two\nthee", ""},
          Case{{"Ctrl+A", "Delete", "Ctrl+Z", "Ctrl+Z"}, "one two\n", ""},
          Case{{"Ctrl+Z", "Ctrl+Shift+Z"}, "one two\nthree", ""}}) {
        user.keys({"Escape"});
        user.click({x += 20, 200});
        user.type(QString::fromLatin1(original));
        user.keys(keys);
        EXPECT_EQ(typed().toStdString(), text);
        EXPECT_EQ(selected().toStdString(), selection);
        user.keys({"Ctrl+A", "Delete"});
    }
}

TEST_F(CanvasTyping, thePointerSelectsLettersWordsAndLines)
{
    user.type(QStringLiteral("one two\nthree"));
    const auto at = [&](int position) { return letter(user.state().activeText->item, position) + Point{1, 5}; };
    user.drag({at(1), at(6)});
    EXPECT_EQ(selected(), QStringLiteral("ne tw"));
    user.doubleClick(at(5));
    EXPECT_EQ(selected(), QStringLiteral("two"));
    user.press(at(5), 3);
    user.release(at(5));
    EXPECT_EQ(selected(), QStringLiteral("one two"));
    user.type(QStringLiteral("1"));
    EXPECT_EQ(typed(), QStringLiteral("1\nthree"));
}

TEST_F(CanvasTyping, anInputMethodComposesAtTheCaretAndFollowsIt)
{
    const auto caret = [&] { return user.canvas.inputMethodQuery(Qt::ImCursorRectangle).toRectF(); };
    user.type(QStringLiteral("ab"));
    user.keys({"Left"});
    const QRectF before = caret();
    compose(QStringLiteral("にほ"));
    EXPECT_EQ(typed(), QStringLiteral("ab"));
    EXPECT_EQ(user.state().activeText->shownItem().text, QStringLiteral("aにほb"));
    EXPECT_GT(caret().x(), before.x() + 20);
    EXPECT_TRUE(caret().toRect().isValid()) << "input methods put their window nowhere else";
    compose(QStringLiteral("にほ"), {}, {{QInputMethodEvent::Cursor, 0, 1, {}}});
    EXPECT_EQ(caret(), before);
    compose({}, QStringLiteral("日本"));
    EXPECT_EQ(typed(), QStringLiteral("a日本b"));
}

TEST_F(CanvasTyping, whatAnInputMethodComposedStaysAndIsNotTypedAgain)
{
    struct Case {
        const char *leaving;
        std::function<void()> leave;
    };
    for (const Case &way : {Case{"into the text", [&] { user.click(letter(user.state().activeText->item, 0)); }},
                            Case{"to another window",
                                 [&] {
                                     QFocusEvent leaving(QEvent::FocusAboutToChange);
                                     QApplication::sendEvent(&user.canvas, &leaving);
                                 }},
                            Case{"elsewhere", [&] {
                                     user.click({450, 120});
                                 }}}) {
        StubbornInputMethod method;
        user.keys({"Ctrl+A", "Delete"});
        user.type(QStringLiteral("ab"));
        user.keys({"Left"});
        compose(QStringLiteral("ご"));
        way.leave();
        EXPECT_FALSE(method.isComposing) << way.leaving;
        const QString text = user.state().annotations.empty() ? typed() : user.annotation<TextAnnotation>().text;
        EXPECT_EQ(text, QStringLiteral("aごb")) << way.leaving;
    }
}

TEST_F(CanvasTyping, shortcutsOfTheEditorWaitUntilTheTextIsDone)
{
    bool isTyping = true;
    int copies = 0;
    user.canvas.onTypingChanged = [&](bool typing) { isTyping = typing; };
    user.canvas.onCopy = [&] { ++copies; };
    user.type(QStringLiteral("a"));
    user.canvas.performEditorHotkey(EditorHotkeyAction::copy, QStringLiteral("registeredHotkey"));
    user.keys({"Ctrl+C"});
    EXPECT_EQ(copies, 0);
    EXPECT_EQ(typed(), QStringLiteral("a"));
    user.keys({"Escape"});
    EXPECT_FALSE(isTyping);
}
