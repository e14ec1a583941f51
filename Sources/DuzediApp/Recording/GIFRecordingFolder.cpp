#include "Recording/GIFRecordingFolder.h"

#include "Media/FrameFile.h"
#include "Recording/GIFRecordingJson.h"
#include "Shell/Log/RuntimeLogger.h"
#include "Storage/Files.h"

#include <QDir>
#include <QStandardPaths>

namespace duzedi {

namespace {

QString recordingsFolder()
{
    return QStandardPaths::writableLocation(QStandardPaths::GenericDataLocation)
        + QStringLiteral("/Ruzidizo/Recordings");
}

QString descriptionPath(const QString &folder)
{
    return folder + QStringLiteral("/recording.json");
}

}

GIFRecordingFolder::GIFRecordingFolder(QString path)
    : m_path(std::move(path))
    , m_use(std::make_shared<FileLock>(FileLock::tryFor(m_path + QStringLiteral("/lock"))))
{
}

tl::expected<GIFRecordingFolder, FileError> GIFRecordingFolder::create()
{
    const QString path = recordingsFolder() + u'/' + QUuid::createUuid().toString(QUuid::WithoutBraces);
    if (const auto made = makePrivateFolder(path); !made)
        return tl::unexpected(made.error());
    return GIFRecordingFolder(path);
}

std::vector<GIFRecordingFolder> GIFRecordingFolder::unfinished()
{
    std::vector<GIFRecordingFolder> found;
    for (const QFileInfo &entry :
         QDir(recordingsFolder()).entryInfoList(QDir::Dirs | QDir::NoDotAndDotDot, QDir::Time | QDir::Reversed)) {
        const GIFRecordingFolder folder(entry.filePath());
        if (folder.m_use->isTaken())
            continue;
        const auto frames = FrameFileReader::open(folder.framesPath());
        if (frames)
            found.push_back(folder);
        else if (frames.error().isMissing() || frames.error().code == std::errc::illegal_byte_sequence)
            folder.erase(); // it ended before its first picture
        else
            RuntimeLogger::log(QStringLiteral("GIF recording not readable error=") + frames.error().text());
    }
    return found;
}

tl::expected<void, FileError> GIFRecordingFolder::save(const GIFRecordingDraft &draft) const
{
    return replaceFile(descriptionPath(m_path), encodeJson(draft).value_or(QByteArray())).map([](const auto &) {});
}

GIFRecordingDraft GIFRecordingFolder::load() const
{
    GIFRecordingDraft draft;
    if (const auto file = readFile(descriptionPath(m_path))) {
        if (auto read = decodeJson<GIFRecordingDraft>(file->data))
            draft = *std::move(read);
        else
            RuntimeLogger::log(QStringLiteral("GIF recording description damaged error=") + read.error().message);
    }
    if (draft.recordingDuration <= 0) { // cut off: as long as its last picture
        const auto frames = FrameFileReader::open(framesPath());
        draft.recordingDuration =
            (frames ? frames->times().back() : 0) + 1.0 / static_cast<double>(std::max<std::int64_t>(draft.fps, 1));
    }
    return draft;
}

void GIFRecordingFolder::erase() const
{
    if (const auto erased = eraseTree(m_path); !erased)
        RuntimeLogger::log(QStringLiteral("GIF recording not erased error=") + erased.error().text());
}

}
