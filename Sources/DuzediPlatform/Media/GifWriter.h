#pragma once

#include "Storage/FileError.h"

#include <QImage>

#include <memory>

#include <tl/expected.hpp>

namespace duzedi {

/// Writes an animated GIF that repeats for ever. Each picture is stored as what it changes, in its exact colours where
/// a table holds them. Belongs to one thread at a time, and works on several.
class GifWriter {
public:
    GifWriter(const QString &path, QSize size);
    /// Without `finish` the file is incomplete; it is the caller's to delete.
    ~GifWriter();
    GifWriter(const GifWriter &) = delete;
    GifWriter &operator=(const GifWriter &) = delete;

    /// `duration` in hundredths of a second. Waits while many pictures are still being worked on.
    void add(const QImage &picture, int duration);
    /// Reports the first failure since the beginning.
    [[nodiscard]] tl::expected<void, FileError> finish();

private:
    class File;
    class Pictures;
    std::unique_ptr<File> m_file;
    std::unique_ptr<Pictures> m_pictures;
};

}
