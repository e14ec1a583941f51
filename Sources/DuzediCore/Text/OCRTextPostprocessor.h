#pragma once

#include "Text/RecognizedText.h"

/// Turns what was recognised in a picture into lines worth showing.
namespace duzedi::OCRTextPostprocessor {

/// Without noise, in reading order, and numbered.
[[nodiscard]] std::vector<RecognizedTextLine> cleanedLines(std::vector<RecognizedTextLine> lines, Size imageSize);

/// Whether a line is text rather than an icon or a speck taken for some letters.
[[nodiscard]] bool shouldKeepLine(const RecognizedTextLine &line, Size imageSize);

}
