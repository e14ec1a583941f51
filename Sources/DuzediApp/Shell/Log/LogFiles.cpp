#include "Shell/Log/LogFiles.h"

#include "Storage/Files.h"

#include <QDir>
#include <QFile>

namespace duzedi {

namespace {

const QString latestName = QStringLiteral("latest.log");

void append(const QByteArray &line, const QString &path)
{
    QFile file(path);
    if (file.open(QIODevice::WriteOnly | QIODevice::Append)) {
        file.write(line);
        return;
    }
    // A file that only can't be opened for writing gives way to a new one with its lines.
    if (const auto earlier = readFile(path))
        std::ignore = replaceFile(path, earlier->data + line);
}

}

LogFiles::LogFiles(QString folder, const QString &run)
    : m_folder(std::move(folder))
    , m_runFile(m_folder + QStringLiteral("/session-%1.log").arg(run))
{
}

QString LogFiles::latestFile() const
{
    return m_folder + u'/' + latestName;
}

void LogFiles::write(const QByteArray &line)
{
    std::ignore = makePrivateFolder(m_folder);
    append(line, m_runFile);
    if (m_hasBegunLatest)
        append(line, latestFile());
    else
        std::ignore = replaceFile(latestFile(), line);
    m_hasBegunLatest = true;
}

void LogFiles::removeExpired(VisualMemoryRetentionPeriod kept, Date now) const
{
    const auto cutoff = cutoffDate(kept, now);
    if (!cutoff)
        return;
    const auto files = QDir(m_folder).entryInfoList({QStringLiteral("*.log")}, QDir::Files | QDir::CaseSensitive);
    for (const QFileInfo &file : files) {
        if (file.fileName() != latestName && Date::fromDateTime(file.lastModified()) < *cutoff)
            QFile::remove(file.filePath());
    }
}

}
