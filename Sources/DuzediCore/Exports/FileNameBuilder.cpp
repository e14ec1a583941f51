#include "Exports/FileNameBuilder.h"

#include <QFile>
#include <QFileInfo>

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <filesystem>

namespace duzedi::FileNameBuilder {

namespace {

namespace fs = std::filesystem;

struct KindName {
    const char *prefix = "";
    const char *extension = "";
};

KindName nameOf(ExportKind kind)
{
    switch (kind) {
    case ExportKind::screenshot:
        return {"screenshot", "png"};
    case ExportKind::zivudev:
        return {"zivudev", "png"};
    case ExportKind::longshot:
        return {"longshot", "png"};
    case ExportKind::gif:
        return {"gif", "gif"};
    case ExportKind::clipboardText:
        return {"clipboard", "txt"};
    case ExportKind::clipboardImage:
        return {"clipboard-image", "png"};
    case ExportKind::videoMP4:
        return {"recording", "mp4"};
    case ExportKind::videoMOV:
        return {"recording", "mov"};
    }
    return {};
}

/// The names for one moment, in the order in which they are tried.
class Candidates {
public:
    Candidates(ExportKind kind, const QString &folder, Date date)
        : m_name(nameOf(kind))
        , m_base(QStringLiteral("%1/%2_%3")
                     .arg(folder, QLatin1String(m_name.prefix),
                          date.toDateTime().toString(QStringLiteral("yyyy-MM-dd_HH-mm-ss"))))
    {
    }

    QString next()
    {
        const QString suffix = m_count == 0 ? QString() : QStringLiteral("_%1").arg(m_count);
        ++m_count;
        return m_base + suffix + QLatin1Char('.') + QLatin1String(m_name.extension);
    }

private:
    KindName m_name;
    QString m_base;
    int m_count = 0;
};

fs::path nativePath(const QString &path)
{
    return QFile::encodeName(path).toStdString();
}

tl::expected<void, FileError> makeFolder(const QString &folder)
{
    std::error_code error;
    fs::create_directories(nativePath(folder), error);
    if (error)
        return tl::unexpected(FileError{folder, error});
    return {};
}

/// An empty file that belongs to this export alone.
tl::expected<QString, FileError> reserve(Candidates candidates)
{
    for (;;) {
        const QString path = candidates.next();
        const int file = ::open(QFile::encodeName(path).constData(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0666);
        if (file >= 0) {
            ::close(file);
            return path;
        }
        if (errno != EEXIST)
            return tl::unexpected(FileError::last(path));
    }
}

/// From another drive: the copy, too, appears whole or not at all.
std::error_code copyOver(const fs::path &source, const fs::path &reserved)
{
    fs::path part = reserved;
    part += ".part";
    std::error_code error;
    std::error_code ignored;
    if (fs::copy_file(source, part, fs::copy_options::overwrite_existing, error))
        fs::rename(part, reserved, error);
    fs::remove(error ? part : source, ignored);
    return error;
}

std::error_code moveOver(const fs::path &source, const fs::path &reserved)
{
    std::error_code error;
    std::error_code ignored;
    const fs::perms permissions = fs::status(reserved, ignored).permissions();
    fs::rename(source, reserved, error);
    if (error == std::errc::cross_device_link)
        error = copyOver(source, reserved);
    // A temporary file is open to its owner alone; the reserved one had what the user wants for new files.
    if (!error)
        fs::permissions(reserved, permissions, ignored);
    return error;
}

}

tl::expected<QUrl, FileError> makeFileURL(ExportKind kind, const QString &folder, Date date)
{
    if (const auto made = makeFolder(folder); !made)
        return tl::unexpected(made.error());
    Candidates candidates(kind, folder, date);
    QString path = candidates.next();
    while (QFileInfo::exists(path) || QFileInfo(path).isSymLink())
        path = candidates.next();
    return QUrl::fromLocalFile(path);
}

tl::expected<QUrl, FileError> moveToFreeName(const QString &temporaryPath, ExportKind kind, const QString &folder,
                                             Date date)
{
    const auto reserved = makeFolder(folder).and_then([&] { return reserve(Candidates(kind, folder, date)); });
    if (!reserved)
        return tl::unexpected(reserved.error());
    if (const std::error_code error = moveOver(nativePath(temporaryPath), nativePath(*reserved))) {
        QFile::remove(*reserved);
        return tl::unexpected(FileError{*reserved, error});
    }
    return QUrl::fromLocalFile(*reserved);
}

}
