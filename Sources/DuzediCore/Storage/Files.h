#pragma once

#include "Storage/FileError.h"
#include "Storage/FileLock.h"
#include "Storage/FileStamp.h"

#include <QByteArray>
#include <QByteArrayView>

#include <tl/expected.hpp>

namespace duzedi {

/// A file's whole content, with the stamp that tells whether it has changed since.
struct FileContent {
    QByteArray data;
    FileStamp stamp;
};

/// No file that this program writes to read it again is larger.
inline constexpr std::int64_t largestFile = 512 * 1024 * 1024;

[[nodiscard]] tl::expected<FileStamp, FileError> fileStamp(const QString &path);
/// Fails with a file larger than `largestFile`: the memory would end before it.
[[nodiscard]] tl::expected<FileContent, FileError> readFile(const QString &path);

/// Puts a complete new file in the place of the old one in one step, readable by the user alone. It is on the disk
/// when this returns; after a failure the old file is as it was. A link stays a link: what it points to is replaced.
[[nodiscard]] tl::expected<FileStamp, FileError> replaceFile(const QString &path, QByteArrayView data);

/// The same in two steps: what takes its time, and what changes anything. In between there is only a file beside
/// `path`, whose own path this answers.
[[nodiscard]] tl::expected<QString, FileError> stageFile(const QString &path, QByteArrayView data);
[[nodiscard]] tl::expected<FileStamp, FileError> putInPlace(const QString &staged, const QString &path);
/// Clears away what killed programs staged in a folder: nobody takes an hour from one step to the next.
void removeStagedFiles(const QString &folder);

/// Lets `data` follow the first `length` bytes of a file, of which there may be none yet. It is on the disk when this
/// returns; after a failure the file ends with these bytes.
[[nodiscard]] tl::expected<FileStamp, FileError> appendToFile(const QString &path, std::int64_t length,
                                                              QByteArrayView data);

/// To be held from reading a stored file until it is replaced: no process then loses what another one wrote. Clears
/// away what a killed one left half-written.
[[nodiscard]] FileLock lockForChange(const QString &path);

/// Has a file's content, or the names in a folder, on the disk when it returns.
[[nodiscard]] tl::expected<void, FileError> syncToDisk(const QString &path);

/// Creates the folder and its missing parents, open to the user alone. One that exists stays as it is.
[[nodiscard]] tl::expected<void, FileError> makePrivateFolder(const QString &path);

/// Keeps a damaged file under a free name beside its own ("index.damaged.json", "index.damaged-2.json", …), before
/// something else takes its place. The file itself stays too. Answers the new path.
[[nodiscard]] tl::expected<QString, FileError> setAside(const QString &path);

/// Moves a file or folder to the desktop's trash. False when there is no trash that can take it; it then stays.
[[nodiscard]] bool moveToTrash(const QString &path);

/// Deletes a file, a link, or a folder with all that is in it. Links are removed, never followed.
[[nodiscard]] tl::expected<void, FileError> eraseTree(const QString &path);

}
