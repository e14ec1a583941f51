#include "Recording/VideoRecordingFolder.h"

#include "Media/MovieReader.h"
#include "Recording/RecordingJson.h"
#include "Shell/Log/RuntimeLogger.h"
#include "Storage/Files.h"
#include "Storage/JsonReader.h"
#include "Storage/JsonWriter.h"

#include <QDir>
#include <QUuid>

namespace duzedi {

namespace {

const QString folderName = QStringLiteral("Movies");
const QString prefix = QStringLiteral("ruzidizo-video-");
const QString quickTime = QStringLiteral(".mov");

QString originPath(const RecordingFolder &folder)
{
    return folder.path() + QStringLiteral("/recording.json");
}

/// A movie is worth keeping also when nobody knows any more what it shows.
RecordingOrigin storedOrigin(const RecordingFolder &folder)
{
    const auto file = readFile(originPath(folder));
    return file ? decodeJson<RecordingOrigin>(file->data).value_or(RecordingOrigin()) : RecordingOrigin();
}

}

VideoRecordingFolder::VideoRecordingFolder(RecordingFolder folder, const QString &movieName,
                                           const RecordingOrigin &origin)
    : m_folder(std::move(folder))
    , m_moviePath(m_folder.path() + u'/' + movieName)
    , m_origin(origin)
{
}

tl::expected<VideoRecordingFolder, FileError> VideoRecordingFolder::create(RecordingOutputFormat format,
                                                                           const RecordingOrigin &origin)
{
    const QString name = prefix + QUuid::createUuid().toString(QUuid::WithoutBraces).toUpper()
        + (format == RecordingOutputFormat::mov ? quickTime : QStringLiteral(".mp4"));
    return RecordingFolder::create(folderName).map([&](RecordingFolder folder) {
        std::ignore = replaceFile(originPath(folder), encodeJson(origin).value_or(QByteArray()));
        return VideoRecordingFolder(std::move(folder), name, origin);
    });
}

std::vector<VideoRecordingFolder> VideoRecordingFolder::unfinished()
{
    std::vector<VideoRecordingFolder> found;
    for (const RecordingFolder &folder : RecordingFolder::left(folderName)) {
        const QStringList movies = QDir(folder.path()).entryList({prefix + u'*'}, QDir::Files, QDir::Name);
        if (movies.isEmpty()) {
            if (QFileInfo(folder.path()).isReadable())
                folder.erase();
            continue;
        }
        const VideoRecordingFolder recording(folder, movies.front(), storedOrigin(folder));
        const auto picture = firstMoviePicture(recording.moviePath(), {16, 16});
        if (!picture) {
            RuntimeLogger::log(QStringLiteral("Video recording can't be recovered error=") + picture.error().text());
            if (const QFileInfo file(recording.moviePath()); file.isFile() && file.size() == 0)
                folder.erase(); // else somebody may still save something of it
            continue;
        }
        std::ignore = makeOrdinaryMovie(recording.moviePath()); // else it stays as it is, and plays
        found.push_back(recording);
    }
    return found;
}

ExportKind VideoRecordingFolder::kind() const
{
    return m_moviePath.endsWith(quickTime) ? ExportKind::videoMOV : ExportKind::videoMP4;
}

}
