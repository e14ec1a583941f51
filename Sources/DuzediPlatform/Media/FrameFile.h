#pragma once

#include "Storage/FileError.h"

#include <QFile>
#include <QImage>

#include <memory>
#include <optional>
#include <vector>

#include <tl/expected.hpp>

namespace duzedi {

/// Writes a recording's pictures to a file while they are taken: each as what it changes, compressed without loss. What
/// was written before the program or the disk fails can be read.
class FrameFileWriter {
public:
    /// A new file, readable by the user alone.
    FrameFileWriter(const QString &path, QSize size);

    /// Fails from the first failure on. `picture` is the whole one, RGB32; only `changed` may differ from the one
    /// before. `time` in seconds.
    [[nodiscard]] tl::expected<void, FileError> add(const QImage &picture, const QRect &changed, double time);

private:
    QFile m_file;
    QImage m_last;
    qint64 m_sinceWhole = 0; // bytes
    QByteArray m_buffer;
    std::optional<FileError> m_failure; // it takes no more then
};

/// Reads such a file, also one that is still being written: then as far as it was when it was opened.
class FrameFileReader {
public:
    /// Fails also where there is no picture in it.
    [[nodiscard]] static tl::expected<FrameFileReader, FileError> open(const QString &path);

    [[nodiscard]] QSize size() const { return m_size; }
    [[nodiscard]] const std::vector<double> &times() const { return m_times; }
    /// Cheapest one after the other. Null where the file is damaged.
    [[nodiscard]] QImage picture(std::size_t index);

private:
    struct Entry {
        qint64 offset;
        QRect rect;
        int bytes;
        bool isWhole;
    };

    FrameFileReader() = default;
    [[nodiscard]] bool apply(const Entry &entry);

    std::unique_ptr<QFile> m_file;
    QSize m_size;
    std::vector<Entry> m_entries;
    std::vector<double> m_times;
    QImage m_picture; // the one with the number below
    std::optional<std::size_t> m_index;
};

}
