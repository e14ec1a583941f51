#pragma once

#include "Recognition/TextTranslation.h"
#include "Text/RecognizedText.h"
#include "Text/ScreenshotTranslation.h"

#include <functional>
#include <span>
#include <stop_token>

#include <tl/expected.hpp>

namespace duzedi {

/// Translates the text of a screenshot. Takes its time: not for the main thread.
class ScreenshotTranslator {
public:
    /// As `translateText` does it.
    using Engine = std::function<tl::expected<QString, TextTranslationError>(
        const QString &text, const QString &from, const QString &to, const std::stop_token &stop)>;
    using Outcome = tl::expected<ScreenshotTranslationResult, ScreenshotTranslationError>;

    explicit ScreenshotTranslator(Engine engine = translateText)
        : m_engine(std::move(engine))
    {
    }

    [[nodiscard]] Outcome translate(const QString &text, TranslationTargetLanguage target,
                                    const std::stop_token &stop) const;
    /// A screenshot can hold several languages. Where its text can't be translated as one, each line is for itself, and
    /// lines that can't be translated stay as they are.
    [[nodiscard]] Outcome translate(std::span<const RecognizedTextLine> lines, TranslationTargetLanguage target,
                                    const std::stop_token &stop) const;

private:
    Engine m_engine;
};

}
