#pragma once

#include <QImage>
#include <QRectF>
#include <QString>

#include <vector>

namespace duzedi {

struct ShownLine {
    QString text;
    QRectF box; // in pixels of the picture
};

/// A window of a made-up program, and what can be read in it.
struct InterfacePicture {
    QString name;
    QImage image; // its `devicePixelRatio` is the scale of its screen
    std::vector<ShownLine> lines;
};

/// Forms, tables, articles and code; English, Chinese and mixed; light and dark; small and large; at scale 1 and 2.
[[nodiscard]] std::vector<InterfacePicture> interfacePictures();

}
