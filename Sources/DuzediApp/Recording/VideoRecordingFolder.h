#pragma once

#include "Exports/ExportKind.h"
#include "Recording/RecordingFolder.h"
#include "Recording/RecordingOptions.h"

namespace duzedi {

/// The movie of one recording, until the user has decided about it.
class VideoRecordingFolder {
public:
    [[nodiscard]] static tl::expected<VideoRecordingFolder, FileError> create(RecordingOutputFormat format);
    /// Those that earlier runs have left, the oldest first, as ordinary movies. Empty ones are cleared away. Takes its
    /// time: not for the main thread.
    [[nodiscard]] static std::vector<VideoRecordingFolder> unfinished();

    [[nodiscard]] const QString &moviePath() const { return m_moviePath; }
    [[nodiscard]] ExportKind kind() const;
    void erase() const { m_folder.erase(); }

private:
    VideoRecordingFolder(RecordingFolder folder, const QString &movieName);

    RecordingFolder m_folder;
    QString m_moviePath;
};

}
