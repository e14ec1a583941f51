#include "Storage/Drives.h"

#include <QDir>
#include <QFile>
#include <QFileInfo>

#include <unistd.h>

#include <algorithm>

namespace duzedi {

namespace {

/// The system's tables write blanks in paths as octal numbers.
QString unescaped(const QByteArray &field)
{
    QByteArray text;
    for (qsizetype i = 0; i < field.size(); ++i) {
        bool isOctal = false;
        const auto code = field[i] == '\\' ? field.mid(i + 1, 3).toUInt(&isOctal, 8) : 0;
        text += isOctal ? static_cast<char>(code) : field[i];
        i += isOctal ? 3 : 0;
    }
    return QFile::decodeName(text);
}

/// The absolute paths in the second column of a table of file systems.
QStringList mountPoints(const QString &table)
{
    QStringList points;
    QFile file(table);
    if (!file.open(QIODevice::ReadOnly))
        return points;
    for (const auto &line : file.readAll().split('\n')) {
        const auto fields = line.simplified().split(' ');
        if (fields.size() > 2 && !fields[0].startsWith('#') && fields[1].startsWith('/'))
            points += unescaped(fields[1]);
    }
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
    return {mountPoints(QStringLiteral("/proc/self/mounts")),
            mountPoints(QStringLiteral("/etc/fstab")),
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
