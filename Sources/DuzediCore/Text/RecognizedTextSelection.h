#pragma once

#include "Text/RecognizedText.h"

#include <QSet>

#include <span>

/// Selecting words of a picture as in any other text.
namespace duzedi::RecognizedTextSelection {

/// The lines that have selected words, with those alone.
[[nodiscard]] std::vector<RecognizedTextLine> selectedLines(std::span<const RecognizedTextLine> lines,
                                                            const QSet<QUuid> &selectedWordIDs);

/// The selected words, a line for each line that has some.
[[nodiscard]] QString joinedText(std::span<const RecognizedTextLine> lines, const QSet<QUuid> &selectedWordIDs);

[[nodiscard]] QSet<QUuid> lineWordIDs(const RecognizedTextLine &line);

/// From one word to another, both included, in either direction. `words` are in reading order.
[[nodiscard]] QSet<QUuid> rangeWordIDs(const QUuid &from, const QUuid &to, std::span<const RecognizedTextItem> words);

}
