#include "Editor/Input/TextPositions.h"

#include <QTextBoundaryFinder>

#include <algorithm>

namespace duzedi::TextPositions {

namespace {

int boundary(const QString &text, int position, QTextBoundaryFinder::BoundaryType type,
             qsizetype (QTextBoundaryFinder::*step)())
{
    QTextBoundaryFinder finder(type, text);
    finder.setPosition(position);
    const auto found = static_cast<int>((finder.*step)());
    if (found >= 0)
        return found;
    return step == &QTextBoundaryFinder::toNextBoundary ? static_cast<int>(text.size()) : 0;
}

/// A place in the line of `position`, at a distance from its left edge.
int inLine(const TextBlock &block, const Rect &caret, double x)
{
    int position = block.positionAt({x, caret.midY()});
    // The end of a wrapped line is also the start of the next one, where the caret would be shown.
    if (block.caretRect(position).midY() < caret.midY() - 0.01 * caret.height)
        --position;
    return position;
}

}

int nextCharacter(const QString &text, int position)
{
    return boundary(text, position, QTextBoundaryFinder::Grapheme, &QTextBoundaryFinder::toNextBoundary);
}

int previousCharacter(const QString &text, int position)
{
    return boundary(text, position, QTextBoundaryFinder::Grapheme, &QTextBoundaryFinder::toPreviousBoundary);
}

int nextWord(const QString &text, int position)
{
    const int end = static_cast<int>(text.size());
    do
        position = boundary(text, position, QTextBoundaryFinder::Word, &QTextBoundaryFinder::toNextBoundary);
    while (position < end && text.at(position).isSpace());
    return position;
}

int previousWord(const QString &text, int position)
{
    do
        position = boundary(text, position, QTextBoundaryFinder::Word, &QTextBoundaryFinder::toPreviousBoundary);
    while (position > 0 && text.at(position).isSpace());
    return position;
}

int startOfLine(const TextBlock &block, int position)
{
    return inLine(block, block.caretRect(position), -1e6);
}

int endOfLine(const TextBlock &block, int position)
{
    return inLine(block, block.caretRect(position), 1e6);
}

int inOtherLine(const TextBlock &block, int position, int lines, double x)
{
    const Rect caret = block.caretRect(position);
    const Rect target = caret.offsetBy(0, -lines * block.lineHeight());
    if (target.midY() > block.size().height)
        return 0;
    if (target.midY() < 0)
        return block.positionAt({1e6, 0});
    return inLine(block, target, x);
}

Range wordAt(const QString &text, int position)
{
    const int end = static_cast<int>(text.size());
    if (end == 0)
        return {};
    const int letter = std::min(position, end - 1);
    QTextBoundaryFinder finder(QTextBoundaryFinder::Word, text);
    finder.setPosition(letter);
    const int from = finder.isAtBoundary() ? letter : static_cast<int>(finder.toPreviousBoundary());
    finder.setPosition(letter);
    return {from, static_cast<int>(finder.toNextBoundary())};
}

Range paragraphAt(const QString &text, int position)
{
    const qsizetype end = text.indexOf(u'\n', position);
    const qsizetype before = position > 0 ? text.lastIndexOf(u'\n', position - 1) : -1;
    return {static_cast<int>(before + 1), static_cast<int>(end < 0 ? text.size() : end)};
}

}
