#include "Storage/Files.h"

#include <QDateTime>
#include <QDir>
#include <QFile>
#include <QFileInfo>

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <tuple>

namespace duzedi {

namespace {

const QByteArray unfinishedSuffix = ".part";

class Descriptor {
public:
    explicit Descriptor(int fd)
        : m_fd(fd)
    {
    }
    ~Descriptor()
    {
        if (m_fd >= 0)
            ::close(m_fd);
    }
    Descriptor(const Descriptor &) = delete;
    Descriptor &operator=(const Descriptor &) = delete;

    [[nodiscard]] bool isOpen() const { return m_fd >= 0; }
    [[nodiscard]] int get() const { return m_fd; }

private:
    int m_fd;
};

bool writeAll(int fd, QByteArrayView data)
{
    while (!data.isEmpty()) {
        const auto written = ::write(fd, data.data(), static_cast<std::size_t>(data.size()));
        if (written < 0 && errno == EINTR)
            continue;
        if (written < 0)
            return false;
        data = data.sliced(written);
    }
    return true;
}

/// Some network file systems can't sync and say so; that is no failure of the disk.
bool sync(int fd)
{
    return ::fsync(fd) == 0 || errno == EINVAL || errno == ENOSYS || errno == EOPNOTSUPP;
}

/// A new name is on the disk only once its folder is.
void syncFolder(const QByteArray &folder)
{
    const Descriptor fd(::open(folder.constData(), O_RDONLY | O_DIRECTORY | O_CLOEXEC));
    if (fd.isOpen())
        ::fsync(fd.get());
}

QByteArray folderOf(const QByteArray &path)
{
    const auto slash = path.lastIndexOf('/');
    return slash < 0 ? QByteArray(".") : path.left(qMax<qsizetype>(slash, 1));
}

/// Where a link leads, also when nothing is there yet.
QString followLinks(QString path)
{
    for (int hops = 0; hops < 40 && QFileInfo(path).isSymLink(); ++hops)
        path = QFileInfo(path).symLinkTarget();
    return path;
}

}

FileStamp FileStamp::of(const struct stat &status)
{
    return {status.st_dev, status.st_ino, status.st_size, status.st_mtim.tv_sec, status.st_mtim.tv_nsec};
}

tl::expected<FileStamp, FileError> fileStamp(const QString &path)
{
    struct stat status { };
    if (::stat(QFile::encodeName(path).constData(), &status) != 0)
        return tl::unexpected(FileError::last(path));
    return FileStamp::of(status);
}

tl::expected<FileContent, FileError> readFile(const QString &path)
{
    const Descriptor fd(::open(QFile::encodeName(path).constData(), O_RDONLY | O_CLOEXEC | O_NONBLOCK));
    struct stat status { };
    if (!fd.isOpen() || ::fstat(fd.get(), &status) != 0)
        return tl::unexpected(FileError::last(path));
    // A pipe or device under the name would block or never end.
    if (!S_ISREG(status.st_mode))
        return tl::unexpected(FileError{path, std::make_error_code(std::errc::invalid_argument)});

    if (status.st_size > largestFile)
        return tl::unexpected(FileError{path, std::make_error_code(std::errc::file_too_large)});
    FileContent content{QByteArray(status.st_size, Qt::Uninitialized), FileStamp::of(status)};
    qsizetype filled = 0;
    while (filled < content.data.size()) {
        const auto count =
            ::read(fd.get(), content.data.data() + filled, static_cast<std::size_t>(content.data.size() - filled));
        if (count < 0 && errno == EINTR)
            continue;
        if (count < 0)
            return tl::unexpected(FileError::last(path));
        if (count == 0)
            break;
        filled += count;
    }
    content.data.truncate(filled);
    return content;
}

tl::expected<FileStamp, FileError> replaceFile(const QString &path, QByteArrayView data)
{
    return stageFile(path, data).and_then([&](const QString &staged) { return putInPlace(staged, path); });
}

tl::expected<QString, FileError> stageFile(const QString &path, QByteArrayView data)
{
    auto staged = QFile::encodeName(followLinks(path)) + ".XXXXXX" + unfinishedSuffix;
    const Descriptor fd(::mkostemps(staged.data(), static_cast<int>(unfinishedSuffix.size()), O_CLOEXEC));
    if (!fd.isOpen())
        return tl::unexpected(FileError::last(path));
    if (!writeAll(fd.get(), data) || !sync(fd.get())) {
        const auto error = FileError::last(path);
        ::unlink(staged.constData());
        return tl::unexpected(error);
    }
    return QFile::decodeName(staged);
}

tl::expected<FileStamp, FileError> putInPlace(const QString &staged, const QString &path)
{
    const auto source = QFile::encodeName(staged);
    const auto target = QFile::encodeName(followLinks(path));
    struct stat status { };
    if (::stat(source.constData(), &status) != 0 || ::rename(source.constData(), target.constData()) != 0) {
        const auto error = FileError::last(path);
        ::unlink(source.constData());
        return tl::unexpected(error);
    }
    syncFolder(folderOf(target));
    return FileStamp::of(status);
}

tl::expected<void, FileError> syncToDisk(const QString &path)
{
    const Descriptor fd(::open(QFile::encodeName(path).constData(), O_RDONLY | O_CLOEXEC));
    if (!fd.isOpen() || !sync(fd.get()))
        return tl::unexpected(FileError::last(path));
    return {};
}

void removeStagedFiles(const QString &folder)
{
    const QDateTime anHourAgo = QDateTime::currentDateTime().addSecs(-3600);
    const QString staged = QLatin1String("*.??????" + unfinishedSuffix);
    for (const QFileInfo &file : QDir(folder).entryInfoList({staged}, QDir::Files)) {
        if (file.lastModified() < anHourAgo)
            QFile::remove(file.filePath());
    }
}

tl::expected<FileStamp, FileError> appendToFile(const QString &path, std::int64_t length, QByteArrayView data)
{
    const auto name = QFile::encodeName(path);
    const bool isNew = ::access(name.constData(), F_OK) != 0;
    const Descriptor fd(::open(name.constData(), O_WRONLY | O_CREAT | O_CLOEXEC | O_NONBLOCK, 0600));
    struct stat status { };
    if (!fd.isOpen())
        return tl::unexpected(FileError::last(path));
    if (::ftruncate(fd.get(), length) != 0 || ::lseek(fd.get(), length, SEEK_SET) != length || !writeAll(fd.get(), data)
        || !sync(fd.get()) || ::fstat(fd.get(), &status) != 0) {
        const auto error = FileError::last(path);
        std::ignore = ::ftruncate(fd.get(), length);
        return tl::unexpected(error);
    }
    if (isNew)
        syncFolder(folderOf(name));
    return FileStamp::of(status);
}

FileLock lockForChange(const QString &path)
{
    FileLock lock = FileLock::waitFor(path + QStringLiteral(".lock"));
    if (lock.isHeld()) {
        const QFileInfo target(followLinks(path));
        const QString unfinished = target.fileName() + QLatin1String(".??????" + unfinishedSuffix);
        for (const QFileInfo &file : target.dir().entryInfoList({unfinished}, QDir::Files))
            QFile::remove(file.filePath());
    }
    return lock;
}

tl::expected<void, FileError> makePrivateFolder(const QString &path)
{
    const auto name = QFile::encodeName(QDir::cleanPath(path));
    if (::mkdir(name.constData(), 0700) == 0) {
        syncFolder(folderOf(name));
        return {};
    }
    if (errno == ENOENT && folderOf(name) != name) {
        if (auto parent = makePrivateFolder(QFile::decodeName(folderOf(name))); !parent)
            return parent;
        if (::mkdir(name.constData(), 0700) == 0)
            return {};
    }
    const auto error = FileError::last(path);
    if (QFileInfo(path).isDir())
        return {};
    return tl::unexpected(error);
}

tl::expected<QString, FileError> setAside(const QString &path)
{
    const QFileInfo info(path);
    const auto name = QFile::encodeName(path);
    const auto stem = info.path() + u'/' + info.completeBaseName() + QStringLiteral(".damaged");
    const auto suffix = info.suffix().isEmpty() ? QString() : u'.' + info.suffix();
    for (int number = 1;; ++number) {
        const auto kept = number == 1 ? stem + suffix : stem + u'-' + QString::number(number) + suffix;
        const auto keptName = QFile::encodeName(kept);
        if (::linkat(AT_FDCWD, name.constData(), AT_FDCWD, keptName.constData(), AT_SYMLINK_FOLLOW) == 0) {
            syncFolder(folderOf(keptName));
            return kept;
        }
        if (errno == EEXIST) {
            std::error_code error;
            if (std::filesystem::equivalent(name.toStdString(), keptName.toStdString(), error))
                return kept; // kept before, when nothing could be put in its place
            continue;
        }
        if (errno != EPERM && errno != EOPNOTSUPP && errno != EMLINK && errno != EXDEV)
            return tl::unexpected(FileError::last(path));

        // A file system without hard links.
        const auto content = readFile(path);
        if (!content)
            return tl::unexpected(content.error());
        if (QFileInfo::exists(kept))
            continue;
        if (const auto copied = replaceFile(kept, content->data); !copied)
            return tl::unexpected(copied.error());
        return kept;
    }
}

bool moveToTrash(const QString &path)
{
    return QFile::moveToTrash(path);
}

tl::expected<void, FileError> eraseTree(const QString &path)
{
    std::error_code error;
    std::filesystem::remove_all(QFile::encodeName(QDir::cleanPath(path)).toStdString(), error);
    if (error)
        return tl::unexpected(FileError{path, error});
    return {};
}

}
