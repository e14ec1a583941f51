#pragma once

#include "Recognition/ReadLine.h"

#include <QImage>
#include <QStringList>

#include <stop_token>

namespace duzedi {

/// The names of Tesseract's data for those languages of a list ("fr-CA", "zh-TW") whose letters the networks lack.
[[nodiscard]] QStringList languagesBeyondNetworks(const QStringList &languages);

/// Reads the lines again that the networks have found, and takes over those that turn out to be in such a language.
/// English and Chinese lines stay as they are.
void readInLanguages(std::vector<ReadLine> &lines, const QImage &picture, const QStringList &tesseractLanguages,
                     const std::stop_token &stop);

}
