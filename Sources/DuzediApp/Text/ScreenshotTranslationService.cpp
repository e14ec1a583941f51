#include "Text/ScreenshotTranslationService.h"

#include "Recognition/TextRecognition.h"
#include "Shell/Log/RuntimeLogger.h"
#include "Threads/Jobs.h"

namespace duzedi {

ScreenshotTranslationService::ScreenshotTranslationService(ScreenshotTranslator translator, QObject *parent)
    : QObject(parent)
    , m_translator(std::move(translator))
{
}

void ScreenshotTranslationService::translate(const QString &text, TranslationTargetLanguage target, Answer answer)
{
    begin([translator = m_translator, text,
           target](const std::stop_token &stop) { return translator.translate(text, target, stop); },
          std::move(answer));
}

void ScreenshotTranslationService::translate(const std::vector<RecognizedTextLine> &lines,
                                             TranslationTargetLanguage target, Answer answer)
{
    begin([translator = m_translator, lines,
           target](const std::stop_token &stop) { return translator.translate(lines, target, stop); },
          std::move(answer));
}

void ScreenshotTranslationService::translate(const std::function<QImage()> &picture, TranslationTargetLanguage target,
                                             Answer answer)
{
    const auto work = [translator = m_translator, picture,
                       target](const std::stop_token &stop) -> ScreenshotTranslator::Outcome {
        const auto lines = recognizeText(picture(), stop);
        if (!lines)
            return tl::unexpected(ScreenshotTranslationError{ScreenshotTranslationError::Kind::internalFailure, {}});
        return translator.translate(*lines, target, stop);
    };
    begin(work, std::move(answer));
}

void ScreenshotTranslationService::cancel()
{
    m_running.request_stop();
}

void ScreenshotTranslationService::begin(Work work, Answer answer)
{
    cancel();
    m_running =
        startJob(this, std::move(work), [answer = std::move(answer)](const ScreenshotTranslator::Outcome &outcome) {
            RuntimeLogger::log(
                outcome
                    ? QStringLiteral("translation success targetLanguage=") + localeIdentifier(outcome->targetLanguage)
                    : QStringLiteral("translation failed missing=") + outcome.error().missingModels.join(u','));
            answer(outcome);
        });
}

}
