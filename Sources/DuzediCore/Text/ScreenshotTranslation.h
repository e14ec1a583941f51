#pragma once

#include "Preferences/Languages.h"

#include <QStringList>

namespace duzedi {

struct ScreenshotTranslationResult {
    QString sourceText;
    QString translatedText;
    TranslationTargetLanguage targetLanguage = TranslationTargetLanguage::english;

    bool operator==(const ScreenshotTranslationResult &) const = default;
};

struct ScreenshotTranslationError {
    enum class Kind {
        cancelled,
        emptyText,
        alreadyInTargetLanguage,
        unsupportedLanguagePairing,
        translationResourcesNeedDownload,
        internalFailure
    };

    Kind kind = Kind::internalFailure;
    QStringList missingModels; // by their languages: "en-de"
    QString sourceText; // that is already in the target language

    bool operator==(const ScreenshotTranslationError &) const = default;
};

}
