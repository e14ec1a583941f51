#include "Recording/RecordingFolder.h"

#include "Shell/Log/RuntimeLogger.h"
#include "Storage/Files.h"

#include <QDir>
#include <QStandardPaths>
#include <QUuid>

namespace duzedi {

namespace {

QString folderOf(const QString &kind)
{
    return QStandardPaths::writableLocation(QStandardPaths::GenericDataLocation) + QStringLiteral("/Ruzidizo/") + kind;
}

}

RecordingFolder::RecordingFolder(QString path)
    : m_path(std::move(path))
    , m_use(std::make_shared<FileLock>(FileLock::tryFor(m_path + QStringLiteral("/lock"))))
{
}

tl::expected<RecordingFolder, FileError> RecordingFolder::create(const QString &kind)
{
    const QString path = folderOf(kind) + u'/' + QUuid::createUuid().toString(QUuid::WithoutBraces);
    if (const auto made = makePrivateFolder(path); !made)
        return tl::unexpected(made.error());
    return RecordingFolder(path);
}

std::vector<RecordingFolder> RecordingFolder::left(const QString &kind)
{
    std::vector<RecordingFolder> found;
    for (const QFileInfo &entry :
         QDir(folderOf(kind)).entryInfoList(QDir::Dirs | QDir::NoDotAndDotDot, QDir::Time | QDir::Reversed)) {
        const RecordingFolder folder(entry.filePath());
        if (!folder.m_use->isTaken())
            found.push_back(folder);
    }
    return found;
}

void RecordingFolder::erase() const
{
    if (const auto erased = eraseTree(m_path); !erased)
        RuntimeLogger::log(QStringLiteral("recording not erased error=") + erased.error().text());
}

}
