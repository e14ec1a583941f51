#include "Storage/Drives.h"

#include <QDir>
#include <QFile>
#include <QFileInfo>

#include <mntent.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <cstdio>

namespace duzedi {

namespace {

/// The absolute paths that a table of file systems names as mount points.
QStringList mountPoints(const char *table)
{
    QStringList points;
    std::FILE *file = ::setmntent(table, "re");
    if (!file)
        return points;
    mntent entry{};
    std::array<char, 4096> line{};
    while (::getmntent_r(file, &entry, line.data(), static_cast<int>(line.size()))) {
        if (entry.mnt_dir[0] == '/')
            points += QFile::decodeName(entry.mnt_dir);
    }
    ::endmntent(file);
    return points;
}

/// Follows links on the way, also those that lead to nothing: a home folder's "Pictures" may be a link to a drive.
QString resolved(const QString &path)
{
    QString result = QStringLiteral("/");
    auto parts = QDir::cleanPath(path).split(u'/', Qt::SkipEmptyParts);
    for (int links = 0; !parts.isEmpty();) {
        const auto next = QDir::cleanPath(result + u'/' + parts.takeFirst());
        const QFileInfo info(next);
        if (info.isSymLink() && links++ < 40) {
            parts = info.symLinkTarget().split(u'/', Qt::SkipEmptyParts) + parts;
            result = QStringLiteral("/");
        } else {
            result = next;
        }
    }
    return result;
}

}

bool isBelow(const QString &path, const QString &folder)
{
    if (folder == u"/")
        return path.size() > 1;
    return path.size() > folder.size() + 1 && path.startsWith(folder) && path[folder.size()] == u'/';
}

Drives Drives::current()
{
    return {mountPoints("/proc/self/mounts"),
            mountPoints("/etc/fstab"),
            {QStringLiteral("/media"), QStringLiteral("/run/media"), QStringLiteral("/mnt")},
            {QStringLiteral("/run/user/%1/gvfs").arg(::getuid())}};
}

bool Drives::isAway(const QString &path) const
{
    const auto target = resolved(path);
    const auto holdsTarget = [&](const QString &folder) { return folder == target || isBelow(target, folder); };

    const auto isUnmounted = [&](const QString &point) { return holdsTarget(point) && !mounted.contains(point); };
    const auto lacksDrive = [&](const QString &folder) {
        return isBelow(target, folder) && std::none_of(mounted.begin(), mounted.end(), [&](const QString &point) {
                   return holdsTarget(point) && (point == folder || isBelow(point, folder));
               });
    };
    const auto lacksShare = [&](const QString &folder) {
        const auto share = target.mid(folder.size() + 1).section(u'/', 0, 0);
        return isBelow(target, folder) && !QFileInfo::exists(folder + u'/' + share);
    };
    return std::any_of(declared.begin(), declared.end(), isUnmounted)
        || std::any_of(driveFolders.begin(), driveFolders.end(), lacksDrive)
        || std::any_of(shareFolders.begin(), shareFolders.end(), lacksShare);
}

}
