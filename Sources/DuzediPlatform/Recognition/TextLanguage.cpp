#include "Recognition/TextLanguage.h"

#include "Text/TextCharacters.h"

#include <algorithm>
#include <array>
#include <cstdio> // missing in the next header

#include <cld2/public/compact_lang_det.h>
#include <cld2/public/encodings.h>

namespace duzedi {

namespace {

/// Chinese characters, without those that only Japanese has.
bool looksChinese(const QString &text)
{
    const auto isKana = [](QChar character) { return character.unicode() >= 0x3040 && character.unicode() < 0x3100; };
    const auto isHan = [](QChar character) { return isCJK(character.unicode()); };
    return std::any_of(text.begin(), text.end(), isHan) && std::none_of(text.begin(), text.end(), isKana);
}

}

std::optional<QString> languageOf(const QString &text)
{
    const QByteArray bytes = text.toUtf8();
    const CLD2::CLDHints noHints{nullptr, nullptr, CLD2::UNKNOWN_ENCODING, CLD2::UNKNOWN_LANGUAGE};
    std::array<CLD2::Language, 3> languages{};
    std::array<int, 3> percents{};
    std::array<double, 3> scores{};
    int textBytes = 0;
    bool isReliable = false;
    const auto detect = [&](int flags) {
        return CLD2::ExtDetectLanguageSummary(bytes.constData(), static_cast<int>(bytes.size()), true, &noHints, flags,
                                              languages.data(), percents.data(), scores.data(), nullptr, &textBytes,
                                              &isReliable);
    };

    CLD2::Language language = detect(0);
    const bool isGuess = language == CLD2::UNKNOWN_LANGUAGE;
    if (isGuess)
        language = detect(CLD2::kCLDFlagBestEffort);
    // Few characters may belong to both ways of writing, to Japanese as well, or stand beside a foreign name.
    if ((isGuess || language == CLD2::JAPANESE) && looksChinese(text))
        language = CLD2::CHINESE;
    if (language == CLD2::UNKNOWN_LANGUAGE || language == CLD2::TG_UNKNOWN_LANGUAGE)
        return std::nullopt;
    return language == CLD2::CHINESE ? QStringLiteral("zh-Hans") : QString::fromLatin1(CLD2::LanguageCode(language));
}

}
