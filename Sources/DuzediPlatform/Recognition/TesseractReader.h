#pragma once

#include "Recognition/ReadLine.h"
#include "Recognition/TextRecognition.h"

namespace duzedi {

/// Finds and reads a picture's lines with Tesseract. `languages` are names of its data: "eng", "chi_sim".
[[nodiscard]] tl::expected<std::vector<ReadLine>, TextRecognitionError>
readWithTesseract(const QImage &picture, const QStringList &languages, const std::stop_token &stop);

}
