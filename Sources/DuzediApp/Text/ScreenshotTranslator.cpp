#include "Text/ScreenshotTranslator.h"

#include "Recognition/TextLanguage.h"
#include "Text/UnwrappedLines.h"

namespace duzedi {

namespace {

using Error = ScreenshotTranslationError;

Error errorOf(const TextTranslationError &error)
{
    switch (error.kind) {
    case TextTranslationError::Kind::cancelled:
        return {Error::Kind::cancelled, {}};
    case TextTranslationError::Kind::missingModels:
        return {Error::Kind::translationResourcesNeedDownload, error.missingModels};
    case TextTranslationError::Kind::failed:
        break;
    }
    return {Error::Kind::internalFailure, {}};
}

bool isSameLanguage(const QString &a, const QString &b)
{
    return a.section(u'-', 0, 0) == b.section(u'-', 0, 0);
}

}

ScreenshotTranslator::Outcome ScreenshotTranslator::translate(const QString &text, TranslationTargetLanguage target,
                                                              const std::stop_token &stop) const
{
    const QString source = text.trimmed();
    if (source.isEmpty())
        return tl::unexpected(Error{Error::Kind::emptyText, {}});
    const auto sourceLanguage = languageOf(source);
    const QString targetLanguage = localeIdentifier(target);
    if (!sourceLanguage)
        return tl::unexpected(Error{Error::Kind::unsupportedLanguagePairing, {}});
    if (isSameLanguage(*sourceLanguage, targetLanguage))
        return tl::unexpected(Error{Error::Kind::alreadyInTargetLanguage, {}, source});
    return m_engine(source, *sourceLanguage, targetLanguage, stop)
        .map([&](const QString &translated) {
            return ScreenshotTranslationResult{source, translated, target};
        })
        .map_error(errorOf);
}

ScreenshotTranslator::Outcome ScreenshotTranslator::translate(std::span<const RecognizedTextLine> lines,
                                                              TranslationTargetLanguage target,
                                                              const std::stop_token &stop) const
{
    QStringList texts = unwrappedLines(lines);
    const QString source = texts.join(u'\n');
    const Outcome whole = translate(source, target, stop);
    const bool canLinesHelp = !whole
        && (whole.error().kind == Error::Kind::unsupportedLanguagePairing
            || whole.error().kind == Error::Kind::alreadyInTargetLanguage
            || whole.error().kind == Error::Kind::internalFailure);
    if (!canLinesHelp)
        return whole;

    bool isAnyTranslated = false;
    for (QString &text : texts) {
        const Outcome line = translate(text, target, stop);
        if (stop.stop_requested())
            return tl::unexpected(Error{Error::Kind::cancelled, {}});
        if (line)
            text = line->translatedText;
        isAnyTranslated = isAnyTranslated || line;
    }
    if (!isAnyTranslated)
        return whole;
    return ScreenshotTranslationResult{source.trimmed(), texts.join(u'\n'), target};
}

}
