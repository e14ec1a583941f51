#pragma once

#include "Recognition/ReadLine.h"

#include <QImage>
#include <QStringList>

#include <stop_token>

namespace duzedi {

/// The names of Tesseract's data for those languages of a list ("fr-CA", "zh-TW") whose letters the networks lack.
[[nodiscard]] QStringList languagesBeyondNetworks(const QStringList &languages);

/// Reads lines again that may be in one of these languages, or in another one that they tell themselves, and takes over
/// what turns out to be so. English and Chinese lines stay as they are.
void readInLanguages(std::vector<ReadLine> &lines, const QImage &picture, const QStringList &tesseractLanguages,
                     const std::stop_token &stop);

}
