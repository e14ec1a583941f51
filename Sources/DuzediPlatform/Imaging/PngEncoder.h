#pragma once

#include <QByteArray>
#include <QImage>

namespace duzedi {

/// The image as a PNG file, without any metadata. For screenshots it takes a third of the time of Qt's own writer, and
/// the file is no larger. Empty when it can't be made. Safe on any thread.
[[nodiscard]] QByteArray encodedPng(const QImage &image);

}
