#pragma once

#include "Editor/Input/TextPositions.h"
#include "Editor/Input/TypingSteps.h"

#include <QVariant>

#include <functional>

class QInputMethodEvent;
class QKeyEvent;

namespace duzedi {

class Clipboard;

/// Types in the active text: keys, an input method, the clipboard, the pointer among the letters.
class TextInput {
public:
    /// `canvas` is repainted by `onPasted`, since the clipboard answers later.
    TextInput(CanvasState &state, Clipboard &clipboard, QObject *canvas, std::function<void()> onPasted);

    /// To be told when a text begins: nothing of the one before can be taken back in it.
    void begin() { m_steps = {}; }

    void keyPressed(const QKeyEvent &event);
    void compose(const QInputMethodEvent &event);
    /// What an input method asks for; places are points from the upper left of the view.
    [[nodiscard]] QVariant inputMethodValue(Qt::InputMethodQuery query) const;

    /// A click puts the caret, a double click selects a word, a triple click a line.
    void press(Point viewPoint, int clickCount, bool extendsSelection);
    void drag(Point viewPoint);

private:
    [[nodiscard]] ActiveTextEdit &edit() const { return *m_state.activeText; }
    [[nodiscard]] std::shared_ptr<const TextBlock> block() const;
    [[nodiscard]] TextPositions::Range selection() const;
    [[nodiscard]] QString selectedText() const;

    bool moveByKey(const QKeyEvent &event);
    bool deleteByKey(const QKeyEvent &event);
    void deleteTo(int position);
    bool editByKey(const QKeyEvent &event);
    void moveCaret(int position, bool extendsSelection);
    void moveToOtherLine(int lines, bool extendsSelection);
    void replace(TextPositions::Range range, QString text, TypingSteps::Change change);
    void takeBack(void (TypingSteps::*step)(ActiveTextEdit &));
    void copy();
    void paste();

    CanvasState &m_state;
    Clipboard &m_clipboard;
    QObject *m_canvas;
    std::function<void()> m_onPasted;
    TypingSteps m_steps;
    std::optional<double> m_columnX; // that the caret keeps while it moves from line to line
};

}
