#pragma once

#include "Editor/Text/TextBlock.h"

/// Where the caret goes in a text that is set in lines. Positions are UTF-16 indices.
namespace duzedi::TextPositions {

[[nodiscard]] int nextCharacter(const QString &text, int position);
[[nodiscard]] int previousCharacter(const QString &text, int position);
/// The start of the next word.
[[nodiscard]] int nextWord(const QString &text, int position);
[[nodiscard]] int previousWord(const QString &text, int position);

[[nodiscard]] int startOfLine(const TextBlock &block, int position);
[[nodiscard]] int endOfLine(const TextBlock &block, int position);
/// The place `lines` further down that is closest to `x`; the start or the end of the text beyond its lines.
[[nodiscard]] int inOtherLine(const TextBlock &block, int position, int lines, double x);

struct Range {
    int from = 0;
    int to = 0;
};
/// The word at a position, or the white space between two.
[[nodiscard]] Range wordAt(const QString &text, int position);
/// The text between two line breaks.
[[nodiscard]] Range paragraphAt(const QString &text, int position);

}
