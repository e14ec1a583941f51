#pragma once

#include "Editor/Canvas/CanvasState.h"

namespace duzedi {

/// What can be taken back while a text is typed, and brought again. Letters typed in a row count as one step.
class TypingSteps {
public:
    enum class Change { typing, deleting, other };

    /// To be told before each change.
    void add(const ActiveTextEdit &edit, Change change);
    /// The next change is a step of its own.
    void endRow() { m_row = Change::other; }

    void undo(ActiveTextEdit &edit);
    void redo(ActiveTextEdit &edit);

private:
    struct Step {
        QString text;
        int caret = 0;
        int selectionAnchor = 0;
    };

    void exchange(ActiveTextEdit &edit, std::vector<Step> &from, std::vector<Step> &to);

    std::vector<Step> m_done;
    std::vector<Step> m_undone;
    Change m_row = Change::other;
};

}
