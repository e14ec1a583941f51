#pragma once

#include "Text/ScreenshotTranslator.h"

#include <QImage>
#include <QObject>

namespace duzedi {

/// Recognises and translates the text of a screenshot in the background, one thing at a time: what is begun later takes
/// the place of what still runs, of which nobody hears again.
class ScreenshotTranslationService : public QObject {
public:
    using Answer = std::function<void(const ScreenshotTranslator::Outcome &)>;

    explicit ScreenshotTranslationService(ScreenshotTranslator translator = ScreenshotTranslator(),
                                          QObject *parent = nullptr);

    void translate(const QString &text, TranslationTargetLanguage target, Answer answer);
    void translate(const std::vector<RecognizedTextLine> &lines, TranslationTargetLanguage target, Answer answer);
    /// Reads the picture first, which is asked for in the background, too.
    void translate(const std::function<QImage()> &picture, TranslationTargetLanguage target, Answer answer);
    void cancel();

private:
    using Work = std::function<ScreenshotTranslator::Outcome(const std::stop_token &)>;
    void begin(Work work, Answer answer);

    ScreenshotTranslator m_translator;
    std::stop_source m_running{std::nostopstate};
};

}
