#pragma once

#include "Text/RecognizedText.h"

#include <QStringList>

namespace duzedi {

/// A line as a recognition gives it, with a word for each part between spaces.
inline RecognizedTextLine recognizedLine(const QString &text, const Rect &bounds = {0, 0, 200, 20},
                                         float confidence = 0.9F)
{
    RecognizedTextLine line{.id = QUuid::createUuid(), .text = text, .bounds = bounds, .confidence = confidence};
    for (const QString &word : text.split(u' ', Qt::SkipEmptyParts))
        line.words.push_back({.id = QUuid::createUuid(), .lineID = line.id, .text = word, .bounds = bounds});
    return line;
}

inline QStringList textsOf(const std::vector<RecognizedTextLine> &lines)
{
    QStringList texts;
    for (const auto &line : lines)
        texts << line.text;
    return texts;
}

}
