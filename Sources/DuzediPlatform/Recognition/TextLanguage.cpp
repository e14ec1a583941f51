#include "Recognition/TextLanguage.h"

#include <array>
#include <cstdio> // missing in the next header

#include <cld2/public/compact_lang_det.h>
#include <cld2/public/encodings.h>

namespace duzedi {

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
    if (language == CLD2::UNKNOWN_LANGUAGE) {
        language = detect(CLD2::kCLDFlagBestEffort);
        if (language == CLD2::CHINESE_T) // a few characters that both ways of writing share
            language = CLD2::CHINESE;
    }
    if (language == CLD2::UNKNOWN_LANGUAGE || language == CLD2::TG_UNKNOWN_LANGUAGE)
        return std::nullopt;
    return language == CLD2::CHINESE ? QStringLiteral("zh-Hans") : QString::fromLatin1(CLD2::LanguageCode(language));
}

}
