#include "Exports/FloatingThumbnailFileStore.h"

#include "Exports/FileNameBuilder.h"
#include "Imaging/PictureFile.h"
#include "Shell/Log/RuntimeLogger.h"
#include "Storage/Files.h"

#include <QDir>
#include <QStandardPaths>

namespace duzedi {

namespace {

const QString unfinishedSuffix = QStringLiteral(".part");

}

FloatingThumbnailFileStore::FloatingThumbnailFileStore(QString folder)
    : m_folder(QDir::cleanPath(folder))
{
}

QString FloatingThumbnailFileStore::standardFolder()
{
    return QStandardPaths::writableLocation(QStandardPaths::GenericCacheLocation)
        + QStringLiteral("/Ruzidizo/FloatingThumbnails");
}

tl::expected<QUrl, FileError> FloatingThumbnailFileStore::store(const QImage &picture, Date date) const
{
    if (picture.isNull())
        return tl::unexpected(FileError{m_folder, std::make_error_code(std::errc::invalid_argument)});
    if (const auto folder = makePrivateFolder(m_folder); !folder)
        return tl::unexpected(folder.error());
    return savePicture(picture, ExportKind::screenshot, m_folder, date);
}

QFileInfoList FloatingThumbnailFileStore::leftBehind()
{
    std::ignore = makePrivateFolder(m_folder); // storing tells what is wrong with it
    m_use = std::make_shared<FileLock>(FileLock::tryFor(m_folder + QStringLiteral(".lock")));
    QFileInfoList files;
    if (!m_use->isTaken())
        files = QDir(m_folder).entryInfoList(QDir::Files | QDir::Hidden, QDir::Time | QDir::Reversed);
    m_use->share();
    return files;
}

QList<QUrl> FloatingThumbnailFileStore::recover(const QFileInfoList &leftBehind, const QString &exportFolder) const
{
    QList<QUrl> recovered;
    for (const QFileInfo &file : leftBehind) {
        // An unfinished one, or a name that was reserved and never filled.
        if (file.fileName().endsWith(unfinishedSuffix) || file.size() == 0) {
            QFile::remove(file.filePath());
            continue;
        }
        const auto saved =
            save(QUrl::fromLocalFile(file.filePath()), exportFolder, Date::fromDateTime(file.lastModified()));
        if (saved)
            recovered.append(*saved);
        else
            RuntimeLogger::log(QStringLiteral("floating thumbnail recovery failed error=") + saved.error().text());
    }
    return recovered;
}

tl::expected<QUrl, FileError> FloatingThumbnailFileStore::save(const QUrl &file, const QString &exportFolder,
                                                               Date date) const
{
    return FileNameBuilder::moveToFreeName(file.toLocalFile(), ExportKind::screenshot, exportFolder, date);
}

void FloatingThumbnailFileStore::remove(const QUrl &file) const
{
    if (contains(file))
        QFile::remove(file.toLocalFile());
}

bool FloatingThumbnailFileStore::contains(const QUrl &file) const
{
    return QFileInfo(QDir::cleanPath(file.toLocalFile())).path() == m_folder;
}

}
