#pragma once

#include "Values/TextEnum.h"

namespace duzedi {

/// The language of the interface.
enum class AppLanguage {
    system,
    simplifiedChinese,
    traditionalChinese,
    english,
    japanese,
    korean,
    french,
    german,
    spanish,
    tibetan
};
constexpr std::string_view rawValueList(AppLanguage)
{
    return "system,zh-Hans,zh-Hant,en,ja,ko,fr,de,es,bo";
}

/// Names the strings table and the locale of a language; English stands in for `system`.
[[nodiscard]] QString localizationIdentifier(AppLanguage language);

/// The language that recognised text is translated into.
enum class TranslationTargetLanguage {
    automatic,
    simplifiedChinese,
    english,
    japanese,
    korean,
    french,
    german,
    spanish
};
constexpr std::string_view rawValueList(TranslationTargetLanguage)
{
    return "auto,zh-Hans,en,ja,ko,fr,de,es";
}

/// The locale given to a translation service as its target.
[[nodiscard]] QString localeIdentifier(TranslationTargetLanguage language);

}
