#pragma once

#include "Recording/GIFRecordingDraft.h"
#include "Recording/RecordingFolder.h"

namespace duzedi {

/// The pictures of one recording and a description, until the user has decided about it.
class GIFRecordingFolder {
public:
    [[nodiscard]] static tl::expected<GIFRecordingFolder, FileError> create();
    /// Those that earlier runs have left, the oldest first. What holds no picture is cleared away.
    [[nodiscard]] static std::vector<GIFRecordingFolder> unfinished();

    [[nodiscard]] QString framesPath() const { return m_folder.path() + QStringLiteral("/frames"); }
    /// Doesn't wait for the disk. It comes to rest with the last copy of this.
    void save(const GIFRecordingDraft &draft) const;
    /// As far as it can be read: the pictures alone make a recording, too.
    [[nodiscard]] GIFRecordingDraft load() const;
    void erase() const;

private:
    class Description;

    explicit GIFRecordingFolder(RecordingFolder folder);

    RecordingFolder m_folder;
    std::shared_ptr<Description> m_description;
};

}
