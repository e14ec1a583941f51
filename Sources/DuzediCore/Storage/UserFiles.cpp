#include "Storage/UserFiles.h"

#include <QFile>

#include <fcntl.h>
#include <unistd.h>

#include <cstdio>

namespace duzedi {

namespace {

/// For drives that can't do both in one step. Killed in between, an empty file stays.
bool reserveThenRename(const QByteArray &file, const QByteArray &target)
{
    const int reserved = ::open(target.constData(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0666);
    if (reserved < 0)
        return false;
    ::close(reserved);
    if (::rename(file.constData(), target.constData()) == 0)
        return true;
    const int error = errno;
    ::unlink(target.constData());
    errno = error;
    return false;
}

bool renameWithoutReplacing(const QByteArray &file, const QByteArray &target)
{
    if (::renameat2(AT_FDCWD, file.constData(), AT_FDCWD, target.constData(), RENAME_NOREPLACE) == 0)
        return true;
    return (errno == EINVAL || errno == ENOSYS) && reserveThenRename(file, target);
}

}

std::filesystem::path nativePath(const QString &path)
{
    return QFile::encodeName(path).toStdString();
}

tl::expected<void, FileError> makeFolder(const QString &path)
{
    std::error_code error;
    std::filesystem::create_directories(nativePath(path), error);
    if (error)
        return tl::unexpected(FileError{path, error});
    return {};
}

tl::expected<QString, FileError> moveToFreePath(const QString &file, const std::function<QString(int)> &path)
{
    for (int attempt = 0;; ++attempt) {
        const QString candidate = path(attempt);
        if (renameWithoutReplacing(QFile::encodeName(file), QFile::encodeName(candidate)))
            return candidate;
        if (errno != EEXIST)
            return tl::unexpected(FileError::last(candidate));
    }
}

tl::expected<QString, FileError> reserveFile(const std::function<QString(int)> &path)
{
    for (int attempt = 0;; ++attempt) {
        const QString candidate = path(attempt);
        const int file =
            ::open(QFile::encodeName(candidate).constData(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0666);
        if (file >= 0) {
            ::close(file);
            return candidate;
        }
        if (errno != EEXIST)
            return tl::unexpected(FileError::last(candidate));
    }
}

}
