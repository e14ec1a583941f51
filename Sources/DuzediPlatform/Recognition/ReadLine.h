#pragma once

#include <QRectF>
#include <QString>

#include <vector>

namespace duzedi {

/// A character, or several that can't be told apart, and where it is in the picture.
struct ReadCharacter {
    QString text;
    QRectF box;
};

/// A line as an engine reads it, in pixels of the picture that it was given.
struct ReadLine {
    std::vector<ReadCharacter> characters; // spaces, too
    QRectF box;
    float confidence = 0;
};

}
