#pragma once

#include "Text/RecognizedText.h"

#include <QImage>

#include <stop_token>

#include <tl/expected.hpp>

namespace duzedi {

enum class TextRecognitionError { cancelled, recognitionFailed };

/// Reads the text of a picture of a screen, in reading order; none is no error. The picture's `devicePixelRatio` is
/// the scale of that screen, or 1 where nobody knows it. Takes up to some seconds: for any thread but the main one, and
/// for several at a time.
[[nodiscard]] tl::expected<std::vector<RecognizedTextLine>, TextRecognitionError>
recognizeText(const QImage &picture, const std::stop_token &stop = {});

/// English and Chinese are always recognised, the desktop's languages too, and this one: "fr", "zh-Hant".
void setInterfaceLanguageToRecognize(const QString &language);

}
