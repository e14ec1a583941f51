#include "Recording/GIFRecordingFolder.h"

#include "Media/FrameFile.h"
#include "Recording/GIFRecordingJson.h"
#include "Shell/Log/RuntimeLogger.h"
#include "Storage/Files.h"

#include <QFile>
#include <QThreadPool>

#include <algorithm>
#include <mutex>

namespace duzedi {

namespace {

const QString folderName = QStringLiteral("Recordings");

}

/// Its file, written on a thread of its own: a disk that is busy with pictures takes its time for it.
class GIFRecordingFolder::Description {
public:
    explicit Description(const QString &folder)
        : m_path(folder + QStringLiteral("/recording.json"))
        , m_reserve(folder + QStringLiteral("/reserve"))
    {
        m_writing.setMaxThreadCount(1);
    }

    [[nodiscard]] const QString &path() const { return m_path; }

    void save(const GIFRecordingDraft &draft)
    {
        const std::lock_guard lock(m_mutex);
        if (!std::exchange(m_next, draft))
            m_writing.start([this] { writeNext(); });
    }

    void finish() { m_writing.waitForDone(); }

private:
    void writeNext()
    {
        const GIFRecordingDraft draft = [this] {
            const std::lock_guard lock(m_mutex);
            return *std::exchange(m_next, std::nullopt);
        }();
        const QByteArray description = encodeJson(draft).value_or(QByteArray());
        auto saved = replaceFile(m_path, description);
        if (!saved && QFile::remove(m_reserve)) // the pictures have filled the disk
            saved = replaceFile(m_path, description);
        if (saved) {
            if (!std::exchange(m_hasReserve, true))
                std::ignore = replaceFile(m_reserve, QByteArray(64 * 1024, '\0'));
            return;
        }
        RuntimeLogger::log(QStringLiteral("GIF recording description not saved error=") + saved.error().text());
        // Better none than an older one, by which something hidden since would be seen.
        QFile::remove(m_path);
    }

    const QString m_path;
    const QString m_reserve; // a file that makes room
    bool m_hasReserve = false;
    std::mutex m_mutex;
    std::optional<GIFRecordingDraft> m_next; // the newest that isn't written
    QThreadPool m_writing; // last: it uses all of the above
};

GIFRecordingFolder::GIFRecordingFolder(RecordingFolder folder)
    : m_folder(std::move(folder))
    , m_description(std::make_shared<Description>(m_folder.path()))
{
}

tl::expected<GIFRecordingFolder, FileError> GIFRecordingFolder::create()
{
    return RecordingFolder::create(folderName).map([](RecordingFolder folder) {
        return GIFRecordingFolder(std::move(folder));
    });
}

std::vector<GIFRecordingFolder> GIFRecordingFolder::unfinished()
{
    std::vector<GIFRecordingFolder> found;
    for (const RecordingFolder &left : RecordingFolder::left(folderName)) {
        const GIFRecordingFolder folder(left);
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

void GIFRecordingFolder::save(const GIFRecordingDraft &draft) const
{
    m_description->save(draft);
}

GIFRecordingDraft GIFRecordingFolder::load() const
{
    m_description->finish();
    const auto file = readFile(m_description->path());
    auto read = file ? decodeJson<GIFRecordingDraft>(file->data) : tl::unexpected(JsonError{file.error().text()});
    if (!read)
        RuntimeLogger::log(QStringLiteral("GIF recording description lost error=") + read.error().message);
    GIFRecordingDraft draft = read.value_or(GIFRecordingDraft{.hasLostAnnotations = true});
    if (draft.recordingDuration <= 0) { // cut off: as long as its last picture
        const auto frames = FrameFileReader::open(framesPath());
        draft.recordingDuration =
            (frames ? frames->times().back() : 0) + 1.0 / static_cast<double>(std::max<std::int64_t>(draft.fps, 1));
    }
    return draft;
}

void GIFRecordingFolder::erase() const
{
    m_description->finish();
    m_folder.erase();
}

}
