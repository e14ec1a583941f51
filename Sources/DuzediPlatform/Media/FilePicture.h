#pragma once

#include <QImage>

namespace duzedi {

/// What stands for a file: a picture itself, or a movie's first one. Upright and at most as large as `box`, if there is
/// one; null when the file has none. Takes a moment.
[[nodiscard]] QImage filePicture(const QString &path, QSize box = {});
/// Of the whole picture; reads no more than it must.
[[nodiscard]] QSize filePictureSize(const QString &path);

}
