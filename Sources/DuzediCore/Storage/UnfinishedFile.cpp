#include "Storage/UnfinishedFile.h"

#include "Storage/Files.h"
#include "Storage/UserFiles.h"

#include <QDirIterator>
#include <QFile>
#include <QRandomGenerator>

namespace duzedi {

UnfinishedFile::UnfinishedFile(QString path, FileLock lock)
    : m_path(std::move(path))
    , m_lock(std::move(lock))
{
}

UnfinishedFile::~UnfinishedFile()
{
    if (!m_path.isEmpty())
        QFile::remove(m_path);
}

tl::expected<UnfinishedFile, FileError> UnfinishedFile::create(const QString &folder)
{
    const auto anyName = [&](int) {
        return QStringLiteral("%1/.ruzidizo-%2.part").arg(folder).arg(QRandomGenerator::global()->generate64(), 0, 36);
    };
    while (true) {
        const auto path = reserveFile(anyName);
        if (!path)
            return tl::unexpected(path.error());
        // Another process may sweep it away before it is locked.
        FileLock lock = FileLock::tryFor(*path);
        if (!lock.isTaken() && QFile::exists(*path))
            return UnfinishedFile(*path, std::move(lock));
    }
}

tl::expected<UnfinishedFile, FileError> UnfinishedFile::copyOf(const QString &file, const QString &folder)
{
    return create(folder).and_then([&](UnfinishedFile copy) -> tl::expected<UnfinishedFile, FileError> {
        std::error_code error;
        std::filesystem::copy_file(nativePath(file), nativePath(copy.path()),
                                   std::filesystem::copy_options::overwrite_existing, error);
        if (error)
            return tl::unexpected(FileError{file, error});
        if (const auto synced = syncToDisk(copy.path()); !synced)
            return tl::unexpected(synced.error());
        return copy;
    });
}

tl::expected<void, FileError> UnfinishedFile::write(const QByteArray &data) const
{
    QFile file(m_path);
    errno = 0;
    if (file.open(QIODevice::WriteOnly | QIODevice::Unbuffered) && file.write(data) == data.size())
        return syncToDisk(m_path);
    return tl::unexpected(FileError{m_path, {errno ? errno : EIO, std::generic_category()}});
}

void UnfinishedFile::sweep(const QString &folder)
{
    QDirIterator files(folder, {QStringLiteral(".ruzidizo-*.part")}, QDir::Files | QDir::Hidden);
    while (files.hasNext()) {
        const QString path = files.next();
        if (FileLock::tryFor(path).isHeld())
            QFile::remove(path);
    }
}

}
