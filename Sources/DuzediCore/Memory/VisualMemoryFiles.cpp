#include "Memory/VisualMemoryFiles.h"

#include "Storage/DiskUsage.h"
#include "Storage/Drives.h"
#include "Storage/Files.h"

#include <QDir>
#include <QFileInfo>

#include <algorithm>

namespace duzedi {

namespace {

/// Empty for none, and for a relative one: it would mean another file wherever the program is started.
QString cleanPath(const QString &path)
{
    return path.startsWith(u'/') ? QDir::cleanPath(path) : QString();
}

QString cleanPath(const std::optional<QString> &path)
{
    return cleanPath(path.value_or(QString()));
}

/// The folder may be reached over links; the last part of the path may be one.
QString withoutLinksOnTheWay(const QString &path)
{
    const QFileInfo info(path);
    return QFileInfo(info.path()).canonicalFilePath() + u'/' + info.fileName();
}

/// Recursive work is done only in folders that the library made itself.
bool isPackage(const QString &path, const QString &root)
{
    return !path.isEmpty() && !root.isEmpty()
        && isBelow(withoutLinksOnTheWay(path), root + QStringLiteral("/Packages"));
}

/// The paths that an item names, without the empty ones.
QStringList filePaths(const VisualMemoryItem &item)
{
    QStringList paths{cleanPath(item.url.path()), cleanPath(item.thumbnailPath), cleanPath(item.packagePath)};
    paths.removeAll(QString());
    return paths;
}

bool isFileOrLink(const QString &path)
{
    const QFileInfo info(path);
    return info.isSymLink() || (info.exists() && !info.isDir());
}

}

VisualMemoryFiles::VisualMemoryFiles(const QString &rootDirectory, const QList<VisualMemoryItem> &items)
    : m_root(QFileInfo(rootDirectory).canonicalFilePath())
{
    ++m_uses[cleanPath(rootDirectory + QStringLiteral("/index.json"))];
    for (const auto &item : items) {
        for (const auto &path : filePaths(item))
            ++m_uses[path];
    }
}

void VisualMemoryFiles::release(const VisualMemoryItem &item, OwnFile ownFile)
{
    for (const auto &path : filePaths(item))
        --m_uses[path];

    releaseOwnFile(cleanPath(item.url.path()), ownFile);
    releaseThumbnail(cleanPath(item.thumbnailPath));
    releasePackage(cleanPath(item.packagePath));
}

void VisualMemoryFiles::releaseOwnFile(const QString &path, OwnFile ownFile)
{
    if (ownFile == OwnFile::stays || isUsed(path) || !isFileOrLink(path))
        return;
    if (isInLibrary(path))
        erase(path);
    else if (!moveToTrash(path))
        m_problems += path + QStringLiteral(": the trash can't take it, so it stays");
}

void VisualMemoryFiles::releaseThumbnail(const QString &path)
{
    if (!isUsed(path) && isFileOrLink(path) && isInLibrary(path))
        erase(path);
}

void VisualMemoryFiles::releasePackage(const QString &path)
{
    const auto holdsUsedFile = [&] {
        return std::any_of(m_uses.keyValueBegin(), m_uses.keyValueEnd(),
                           [&](const auto &use) { return use.second > 0 && isBelow(use.first, path); });
    };
    if (isPackage(path, m_root) && !isUsed(path) && !holdsUsedFile())
        erase(path);
}

void VisualMemoryFiles::erase(const QString &path)
{
    if (const auto erased = eraseTree(path); !erased)
        m_problems += erased.error().text();
}

bool VisualMemoryFiles::isInLibrary(const QString &path) const
{
    return !m_root.isEmpty() && isBelow(withoutLinksOnTheWay(path), m_root);
}

std::int64_t storageByteCount(const QString &rootDirectory, const QList<VisualMemoryItem> &items)
{
    const auto root = QFileInfo(rootDirectory).canonicalFilePath();
    DiskUsage usage;
    std::int64_t total = 0;
    for (const auto &item : items) {
        total += usage.addFile(cleanPath(item.url.path()));
        total += usage.addFile(cleanPath(item.thumbnailPath));
        if (const auto package = cleanPath(item.packagePath); isPackage(package, root))
            total += usage.addFolder(package);
    }
    return total;
}

}
