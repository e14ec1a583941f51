#pragma once

#include "Storage/FileError.h"
#include "Storage/FileLock.h"

#include <tl/expected.hpp>

namespace duzedi {

/// A new file for the user that isn't complete yet: it has a hidden name, and the rights that the user wants for new
/// files. It is gone with this object unless it was moved to its final name by then.
class UnfinishedFile {
public:
    static tl::expected<UnfinishedFile, FileError> create(const QString &folder);
    /// On the disk when this returns.
    static tl::expected<UnfinishedFile, FileError> copyOf(const QString &file, const QString &folder);
    /// Removes those that killed processes left in a folder.
    static void sweep(const QString &folder);

    UnfinishedFile(UnfinishedFile &&) noexcept = default;
    ~UnfinishedFile();

    [[nodiscard]] const QString &path() const { return m_path; }
    /// Its whole content, on the disk when this returns.
    [[nodiscard]] tl::expected<void, FileError> write(const QByteArray &data) const;

private:
    UnfinishedFile(QString path, FileLock lock);

    QString m_path;
    FileLock m_lock; // tells others that somebody is writing
};

}
