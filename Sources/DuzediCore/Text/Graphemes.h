#pragma once

#include <QString>

/// Characters as people count them: a letter with its accents is one, and so is a flag.
namespace duzedi {

[[nodiscard]] qsizetype characterCount(const QString &text);
/// The start of the text, of at most so many characters.
[[nodiscard]] QString firstCharacters(const QString &text, qsizetype count);

}
