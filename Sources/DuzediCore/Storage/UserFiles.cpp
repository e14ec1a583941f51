#include "Storage/UserFiles.h"

#include <QFile>

#include <fcntl.h>
#include <unistd.h>

namespace duzedi {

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
