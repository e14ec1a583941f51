#pragma once

#include "Geometry/Rect.h"

#include <QString>
#include <QUuid>

#include <optional>
#include <vector>

namespace duzedi {

/// A word of a picture: characters without a space between them, so a Chinese sentence is one.
struct RecognizedTextItem {
    QUuid id;
    QUuid lineID;
    int lineIndex = 0;
    int order = 0; // among all words of the picture
    QString text;
    Rect bounds;
    float confidence = 0; // its line's
    std::optional<QString> recognizedLanguage;

    bool operator==(const RecognizedTextItem &) const = default;
};

/// A line of a picture's text. Boxes are in pixels of the picture as it was read, which may be larger than the one
/// that was given: see `recognitionScale`.
struct RecognizedTextLine {
    QUuid id;
    int index = 0; // in reading order
    QString text;
    Rect bounds;
    std::vector<RecognizedTextItem> words; // at least one
    float confidence = 0; // 0 to 1
    std::optional<QString> recognizedLanguage; // "en", "zh-Hans"

    bool operator==(const RecognizedTextLine &) const = default;
};

/// Pixels of the boxes for one of the picture whose text was recognised. Small pictures are read at twice their size.
[[nodiscard]] double recognitionScale(Size picture);

}
