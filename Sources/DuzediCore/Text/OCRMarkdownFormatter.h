#pragma once

#include "Text/RecognizedText.h"

#include <span>

namespace duzedi::OCRMarkdownFormatter {

/// Recognised lines, which are in reading order, as headings, lists and paragraphs. Repeated lines appear once.
[[nodiscard]] QString markdown(std::span<const RecognizedTextLine> lines);

}
