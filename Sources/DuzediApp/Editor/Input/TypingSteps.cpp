#include "Editor/Input/TypingSteps.h"

namespace duzedi {

void TypingSteps::add(const ActiveTextEdit &edit, Change change)
{
    const bool goesOn = change == m_row && change != Change::other;
    if (!goesOn)
        m_done.push_back({edit.item.text, edit.caret, edit.selectionAnchor});
    m_undone.clear();
    m_row = change;
}

void TypingSteps::undo(ActiveTextEdit &edit)
{
    exchange(edit, m_done, m_undone);
}

void TypingSteps::redo(ActiveTextEdit &edit)
{
    exchange(edit, m_undone, m_done);
}

void TypingSteps::exchange(ActiveTextEdit &edit, std::vector<Step> &from, std::vector<Step> &to)
{
    endRow();
    if (from.empty())
        return;
    to.push_back({edit.item.text, edit.caret, edit.selectionAnchor});
    edit.item.text = from.back().text;
    edit.caret = from.back().caret;
    edit.selectionAnchor = from.back().selectionAnchor;
    from.pop_back();
}

}
