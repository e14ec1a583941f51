#pragma once

#include "Text/RecognizedText.h"

#include <QStringList>

#include <span>

namespace duzedi {

/// Appends a line to a paragraph: after a space, except between two Chinese or Japanese characters.
void appendLine(QString &paragraph, const QString &line);

/// The text of the lines, with those joined that only the width of their column has broken, so that sentences are
/// whole. The entries of lists and menus stay for themselves.
[[nodiscard]] QStringList unwrappedLines(std::span<const RecognizedTextLine> lines);

}
