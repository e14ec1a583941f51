#pragma once

#include "Exports/ExportKind.h"
#include "Storage/FileError.h"
#include "Values/Date.h"

#include <QImage>
#include <QUrl>

#include <tl/expected.hpp>

namespace duzedi {

/// Saves a picture as PNG under the next free name of its kind. The file appears when it is complete and on the disk,
/// and takes the place of no other; after a failure there is none. Takes its time: not for the main thread.
[[nodiscard]] tl::expected<QUrl, FileError> savePicture(const QImage &picture, ExportKind kind, const QString &folder,
                                                        Date date);

/// As it is shown upright; empty when the file is no picture. Reads no more than the file's beginning.
[[nodiscard]] QSize pictureSize(const QString &path);

/// Upright, however it lies in the file, and at most as large as `box`, if there is one. Null when it can't be read.
/// Takes its time, too.
[[nodiscard]] QImage readPicture(const QString &path, QSize box = {});

}
