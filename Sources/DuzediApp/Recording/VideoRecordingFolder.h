#pragma once

#include "Exports/ExportKind.h"
#include "Recording/RecordingFolder.h"
#include "Recording/RecordingOptions.h"
#include "Recording/RecordingOrigin.h"

namespace duzedi {

/// The movie of one recording, until the user has decided about it.
class VideoRecordingFolder {
public:
    [[nodiscard]] static tl::expected<VideoRecordingFolder, FileError> create(RecordingOutputFormat format,
                                                                              const RecordingOrigin &origin = {});
    /// Those that earlier runs have left, the oldest first, as ordinary movies. Empty ones are cleared away. Takes its
    /// time: not for the main thread.
    [[nodiscard]] static std::vector<VideoRecordingFolder> unfinished();

    [[nodiscard]] const QString &moviePath() const { return m_moviePath; }
    [[nodiscard]] ExportKind kind() const;
    [[nodiscard]] const RecordingOrigin &origin() const { return m_origin; }
    void erase() const { m_folder.erase(); }

private:
    VideoRecordingFolder(RecordingFolder folder, const QString &movieName, const RecordingOrigin &origin);

    RecordingFolder m_folder;
    QString m_moviePath;
    RecordingOrigin m_origin;
};

}
