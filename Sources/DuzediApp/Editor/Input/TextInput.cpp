#include "Editor/Input/TextInput.h"

#include "Clipboard/Clipboard.h"
#include "Editor/Canvas/TextPlace.h"
#include "Editor/Input/ActiveText.h"
#include "Editor/Model/Rotation.h"
#include "Geometry/UpwardSpace.h"

#include <QFont>
#include <QInputMethodEvent>
#include <QKeyEvent>
#include <QTextFormat>

#include <algorithm>
#include <array>

namespace duzedi {

using TextPositions::Range;

namespace {

struct Movement {
    QKeySequence::StandardKey move;
    QKeySequence::StandardKey select;
    int (*target)(const QString &text, const TextBlock &block, int position);
};

template <auto find>
int inText(const QString &text, const TextBlock &, int position)
{
    return find(text, position);
}

template <auto find>
int inBlock(const QString &, const TextBlock &block, int position)
{
    return find(block, position);
}

int start(const QString &, int)
{
    return 0;
}

int end(const QString &text, int)
{
    return static_cast<int>(text.size());
}

constexpr std::array movements{
    Movement{QKeySequence::MoveToNextChar, QKeySequence::SelectNextChar, inText<TextPositions::nextCharacter>},
    Movement{QKeySequence::MoveToPreviousChar, QKeySequence::SelectPreviousChar,
             inText<TextPositions::previousCharacter>},
    Movement{QKeySequence::MoveToNextWord, QKeySequence::SelectNextWord, inText<TextPositions::nextWord>},
    Movement{QKeySequence::MoveToPreviousWord, QKeySequence::SelectPreviousWord, inText<TextPositions::previousWord>},
    Movement{QKeySequence::MoveToStartOfLine, QKeySequence::SelectStartOfLine, inBlock<TextPositions::startOfLine>},
    Movement{QKeySequence::MoveToEndOfLine, QKeySequence::SelectEndOfLine, inBlock<TextPositions::endOfLine>},
    Movement{QKeySequence::MoveToStartOfDocument, QKeySequence::SelectStartOfDocument, inText<start>},
    Movement{QKeySequence::MoveToEndOfDocument, QKeySequence::SelectEndOfDocument, inText<end>},
};

struct Deletion {
    QKeySequence::StandardKey key;
    int (*target)(const QString &text, int position);
};

constexpr std::array deletions{
    Deletion{QKeySequence::Delete, TextPositions::nextCharacter},
    Deletion{QKeySequence::DeleteStartOfWord, TextPositions::previousWord},
    Deletion{QKeySequence::DeleteEndOfWord, TextPositions::nextWord},
};

TextComposition composition(const QInputMethodEvent &event)
{
    const QString &text = event.preeditString();
    const int length = static_cast<int>(text.size());
    TextComposition composition{text, length};
    for (const QInputMethodEvent::Attribute &attribute : event.attributes()) {
        const int from = std::clamp(attribute.start, 0, length);
        const int to = std::clamp(attribute.start + attribute.length, from, length);
        if (attribute.type == QInputMethodEvent::Cursor) {
            composition.caret = from;
        } else if (attribute.type == QInputMethodEvent::TextFormat && to - from < length
                   && attribute.value.value<QTextFormat>().hasProperty(QTextFormat::BackgroundBrush)) {
            composition.clauseStart = from;
            composition.clauseEnd = to;
        }
    }
    return composition;
}

/// More than a picture shows legibly. Each change sets the whole text anew, so a copied log would never end.
constexpr qsizetype mostPasted = 5000; // characters

/// One kind of line break, and nothing that can't be seen.
QString plainText(QString text)
{
    text.replace(QStringLiteral("\r\n"), QStringLiteral("\n"));
    text.replace(u'\r', u'\n');
    text.replace(QChar::ParagraphSeparator, u'\n');
    text.replace(QChar::LineSeparator, u'\n');
    text.replace(u'\t', QStringLiteral("    "));
    text.removeIf([](QChar c) { return c != u'\n' && c.category() == QChar::Other_Control; });
    return text;
}

}

TextInput::TextInput(CanvasState &state, Clipboard &clipboard, QObject *canvas, std::function<void()> onPasted)
    : m_state(state)
    , m_clipboard(clipboard)
    , m_canvas(canvas)
    , m_onPasted(std::move(onPasted))
{
}

std::shared_ptr<const TextBlock> TextInput::block() const
{
    return textBlock(edit().shownItem(), textLimits(m_state));
}

Range TextInput::selection() const
{
    const auto [from, to] = std::minmax(edit().caret, edit().selectionAnchor);
    return {from, to};
}

QString TextInput::selectedText() const
{
    const Range range = selection();
    return edit().item.text.mid(range.from, range.to - range.from);
}

void TextInput::keyPressed(const QKeyEvent &event)
{
    if (moveByKey(event) || deleteByKey(event) || editByKey(event))
        return;
    const QString typed = event.text();
    // Both together are the third level of some keyboards.
    const bool isCommand =
        event.modifiers().testFlag(Qt::ControlModifier) != event.modifiers().testFlag(Qt::AltModifier);
    if (event.key() == Qt::Key_Return || event.key() == Qt::Key_Enter)
        replace(selection(), QStringLiteral("\n"), TypingSteps::Change::other);
    else if (!typed.isEmpty() && !isCommand && (typed.at(0).isPrint() || typed.at(0).isSurrogate()))
        replace(selection(), typed, TypingSteps::Change::typing);
}

bool TextInput::moveByKey(const QKeyEvent &event)
{
    const bool isShifted = event.modifiers().testFlag(Qt::ShiftModifier);
    const bool goesDown = event.matches(QKeySequence::MoveToNextLine) || event.matches(QKeySequence::SelectNextLine);
    const bool goesUp =
        event.matches(QKeySequence::MoveToPreviousLine) || event.matches(QKeySequence::SelectPreviousLine);
    if (goesDown || goesUp) {
        moveToOtherLine(goesDown ? 1 : -1, isShifted);
        return true;
    }
    for (const Movement &movement : movements) {
        const bool selects = event.matches(movement.select);
        if (!selects && !event.matches(movement.move))
            continue;
        const Range range = selection();
        const bool leavesSelection = !selects && range.from < range.to;
        if (leavesSelection && movement.move == QKeySequence::MoveToNextChar)
            moveCaret(range.to, false);
        else if (leavesSelection && movement.move == QKeySequence::MoveToPreviousChar)
            moveCaret(range.from, false);
        else
            moveCaret(movement.target(edit().item.text, *block(), edit().caret), selects);
        return true;
    }
    return false;
}

bool TextInput::deleteByKey(const QKeyEvent &event)
{
    const bool isPlainBackspace = event.key() == Qt::Key_Backspace && !event.modifiers().testFlag(Qt::ControlModifier);
    if (isPlainBackspace) {
        deleteTo(TextPositions::previousCharacter(edit().item.text, edit().caret));
        return true;
    }
    for (const Deletion &deletion : deletions) {
        if (event.matches(deletion.key)) {
            deleteTo(deletion.target(edit().item.text, edit().caret));
            return true;
        }
    }
    return false;
}

/// What is selected, or else everything between the caret and a position.
void TextInput::deleteTo(int position)
{
    Range range = selection();
    if (range.from == range.to)
        range = {std::min(edit().caret, position), std::max(edit().caret, position)};
    if (range.from < range.to)
        replace(range, {}, TypingSteps::Change::deleting);
}

bool TextInput::editByKey(const QKeyEvent &event)
{
    if (event.matches(QKeySequence::Copy)) {
        copy();
    } else if (event.matches(QKeySequence::Cut)) {
        copy();
        if (!selectedText().isEmpty())
            replace(selection(), {}, TypingSteps::Change::other);
    } else if (event.matches(QKeySequence::Paste)) {
        paste();
    } else if (event.matches(QKeySequence::SelectAll)) {
        moveCaret(0, false);
        moveCaret(static_cast<int>(edit().item.text.size()), true);
    } else if (event.matches(QKeySequence::Undo)) {
        takeBack(&TypingSteps::undo);
    } else if (event.matches(QKeySequence::Redo)) {
        takeBack(&TypingSteps::redo);
    } else {
        return false;
    }
    return true;
}

void TextInput::moveCaret(int position, bool extendsSelection)
{
    edit().caret = position;
    if (!extendsSelection)
        edit().selectionAnchor = position;
    m_columnX.reset();
    m_steps.endRow();
}

void TextInput::moveToOtherLine(int lines, bool extendsSelection)
{
    const auto lineBlock = block();
    const double x = m_columnX.value_or(lineBlock->caretRect(edit().caret).x);
    moveCaret(TextPositions::inOtherLine(*lineBlock, edit().caret, lines, x), extendsSelection);
    m_columnX = x;
}

void TextInput::replace(Range range, QString text, TypingSteps::Change change)
{
    m_steps.add(edit(), range.from < range.to && !text.isEmpty() ? TypingSteps::Change::other : change);
    changeActiveText(m_state, [&](ActiveTextEdit &edit) {
        edit.item.text.replace(range.from, range.to - range.from, text);
        edit.caret = edit.selectionAnchor = range.from + static_cast<int>(text.size());
    });
    m_columnX.reset();
    if (text.size() == 1 && text.at(0).isSpace())
        m_steps.endRow();
}

void TextInput::takeBack(void (TypingSteps::*step)(ActiveTextEdit &))
{
    changeActiveText(m_state, [&](ActiveTextEdit &edit) { (m_steps.*step)(edit); });
    m_columnX.reset();
}

void TextInput::copy()
{
    if (const QString text = selectedText(); !text.isEmpty())
        m_clipboard.copyText(text);
}

void TextInput::paste()
{
    m_clipboard.read(ClipboardKind::text, m_canvas, [this, id = edit().item.id](const ClipboardContents &contents) {
        const QString text = plainText(contents.text.left(mostPasted));
        if (!m_state.activeText || edit().item.id != id || text.isEmpty())
            return;
        replace(selection(), text, TypingSteps::Change::other);
        m_onPasted();
    });
}

void TextInput::compose(const QInputMethodEvent &event)
{
    const bool hasCommit = !event.commitString().isEmpty() || event.replacementLength() > 0;
    if (hasCommit || (!event.preeditString().isEmpty() && !selectedText().isEmpty())) {
        Range range = selection();
        if (event.replacementLength() > 0) {
            const int length = static_cast<int>(edit().item.text.size());
            const int from = std::clamp(range.from + event.replacementStart(), 0, length);
            range = {from, std::min(from + event.replacementLength(), length)};
        }
        replace(range, plainText(event.commitString()), TypingSteps::Change::typing);
    }
    if (const TextComposition composed = composition(event); composed != edit().composition)
        changeActiveText(m_state, [&](ActiveTextEdit &edit) { edit.composition = composed; });
}

QVariant TextInput::inputMethodValue(Qt::InputMethodQuery query) const
{
    switch (query) {
    case Qt::ImEnabled:
        return true;
    case Qt::ImHints:
        return static_cast<int>(Qt::ImhMultiLine);
    case Qt::ImCursorPosition:
        return edit().caret;
    case Qt::ImAnchorPosition:
        return edit().selectionAnchor;
    case Qt::ImSurroundingText:
        return edit().item.text;
    case Qt::ImCurrentSelection:
        return selectedText();
    case Qt::ImCursorRectangle: {
        const TextAnnotation shown = edit().shownItem();
        const Rect box = textBox(shown, textLimits(m_state));
        Rect caret = block()->caretRect(edit().caret + edit().composition.caret).offsetBy(box.x, box.y);
        caret.width = 2 / m_state.displayScale; // input methods overlook a caret without a width
        const Rect seen = rotatedBoundingRect(caret, box.center(), shown.rotation);
        return UpwardSpace{m_state.viewSize.height}.down(imageRectToViewRect(m_state, seen));
    }
    default:
        return {};
    }
}

void TextInput::press(Point viewPoint, int clickCount, bool extendsSelection)
{
    endComposition(m_state);
    const QString &text = edit().item.text;
    const int position =
        std::min(block()->positionAt(pointInActiveText(m_state, viewPoint)), static_cast<int>(text.size()));
    Range range{position, position};
    if (extendsSelection)
        range.from = edit().selectionAnchor;
    else if (clickCount > 1)
        range = clickCount == 2 ? TextPositions::wordAt(text, position) : TextPositions::paragraphAt(text, position);
    moveCaret(range.from, false);
    moveCaret(range.to, true);
    m_state.interaction = {InteractionState::SelectingText{range.from, clickCount > 1 ? range.to : range.from}};
}

void TextInput::drag(Point viewPoint)
{
    const auto *selecting = std::get_if<InteractionState::SelectingText>(&m_state.interaction.value);
    if (!selecting)
        return;
    const QString &text = edit().item.text;
    const int position =
        std::min(block()->positionAt(pointInActiveText(m_state, viewPoint)), static_cast<int>(text.size()));
    const bool selectsWords = selecting->from != selecting->to;
    const Range reached = selectsWords ? TextPositions::wordAt(text, position) : Range{position, position};
    const bool goesBack = position < selecting->from;
    moveCaret(goesBack ? selecting->to : selecting->from, false);
    moveCaret(goesBack ? reached.from : std::max(reached.to, selecting->to), true);
}

}
