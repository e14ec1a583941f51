#pragma once

#include "Recording/GIFRecordingDraft.h"
#include "Storage/FileError.h"
#include "Storage/FileLock.h"

#include <memory>

#include <tl/expected.hpp>

namespace duzedi {

/// Where a recording lies until the user has decided about it: its pictures and a description. It outlives the program,
/// so that nothing is lost when that ends in the middle.
class GIFRecordingFolder {
public:
    [[nodiscard]] static tl::expected<GIFRecordingFolder, FileError> create();
    /// Those that earlier runs have left, the oldest first. What holds no picture is cleared away; what another running
    /// program has is left to it.
    [[nodiscard]] static std::vector<GIFRecordingFolder> unfinished();

    [[nodiscard]] QString framesPath() const { return m_path + QStringLiteral("/frames"); }
    [[nodiscard]] tl::expected<void, FileError> save(const GIFRecordingDraft &draft) const;
    /// As far as it can be read: the pictures alone make a recording, too.
    [[nodiscard]] GIFRecordingDraft load() const;
    void erase() const;

private:
    explicit GIFRecordingFolder(QString path);

    QString m_path;
    std::shared_ptr<const FileLock> m_use;
};

}
