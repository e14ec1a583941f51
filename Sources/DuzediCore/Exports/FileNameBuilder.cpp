#include "Exports/FileNameBuilder.h"

#include "Storage/Files.h"
#include "Storage/UnfinishedFile.h"
#include "Storage/UserFiles.h"

#include <QFile>
#include <QFileInfo>

namespace duzedi::FileNameBuilder {

namespace {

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
    if (const auto made = makeFolder(folder); !made)
        return tl::unexpected(made.error());
    const auto candidate = candidates(kind, folder, date);
    auto moved = moveToFreePath(temporaryPath, candidate);
    const bool isFromAnotherDrive = !moved && moved.error().code == std::errc::cross_device_link;
    if (isFromAnotherDrive) {
        moved = UnfinishedFile::copyOf(temporaryPath, folder).and_then([&](const UnfinishedFile &copy) {
            return moveToFreePath(copy.path(), candidate);
        });
    }
    if (!moved)
        return tl::unexpected(moved.error());
    std::ignore = syncToDisk(folder); // the file itself is there: a folder that can't be synced is no failure
    if (isFromAnotherDrive)
        QFile::remove(temporaryPath);
    return QUrl::fromLocalFile(*moved);
}

}
