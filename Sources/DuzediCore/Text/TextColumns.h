#pragma once

#include "Text/RecognizedText.h"

namespace duzedi {

/// Lines that are read together before one goes on to the next group: the columns of a page, the list beside a window's
/// content. The rows of a table or form stay whole.
[[nodiscard]] std::vector<std::vector<RecognizedTextLine>> textColumns(const std::vector<RecognizedTextLine> &lines);

}
