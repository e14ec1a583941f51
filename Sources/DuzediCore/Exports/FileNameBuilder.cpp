#include "Exports/FileNameBuilder.h"

#include "Storage/UserFiles.h"

#include <QFile>
#include <QFileInfo>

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

/// The paths for one moment, in the order in which they are tried.
std::function<QString(int)> candidates(ExportKind kind, const QString &folder, Date date)
{
    const auto [prefix, extension] = nameOf(kind);
    const QString base =
        QStringLiteral("%1/%2_%3")
            .arg(folder, QLatin1String(prefix), date.toDateTime().toString(QStringLiteral("yyyy-MM-dd_HH-mm-ss")));
    return [base, extension = QLatin1String(extension)](int number) {
        const QString suffix = number == 0 ? QString() : QStringLiteral("_%1").arg(number);
        return base + suffix + QLatin1Char('.') + extension;
    };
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
    const auto candidate = candidates(kind, folder, date);
    int number = 0;
    QString path = candidate(number);
    while (QFileInfo::exists(path) || QFileInfo(path).isSymLink())
        path = candidate(++number);
    return QUrl::fromLocalFile(path);
}

tl::expected<QUrl, FileError> moveToFreeName(const QString &temporaryPath, ExportKind kind, const QString &folder,
                                             Date date)
{
    const auto reserved = makeFolder(folder).and_then([&] { return reserveFile(candidates(kind, folder, date)); });
    if (!reserved)
        return tl::unexpected(reserved.error());
    if (const std::error_code error = moveOver(nativePath(temporaryPath), nativePath(*reserved))) {
        QFile::remove(*reserved);
        return tl::unexpected(FileError{*reserved, error});
    }
    return QUrl::fromLocalFile(*reserved);
}

}
