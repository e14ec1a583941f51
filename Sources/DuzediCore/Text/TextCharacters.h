#pragma once

#include <QChar>

namespace duzedi {

/// Han characters and kana, between which no space is written. Hangul isn't one of them.
[[nodiscard]] constexpr bool isCJK(char32_t character)
{
    return (character >= 0x3040 && character <= 0x30ff) || (character >= 0x3400 && character <= 0x9fff)
        || (character >= 0xf900 && character <= 0xfaff);
}

/// Letters with their marks, and digits, of any script.
[[nodiscard]] inline bool isAlphanumeric(char32_t character)
{
    return QChar::isLetterOrNumber(character) || QChar::isMark(character);
}

}
