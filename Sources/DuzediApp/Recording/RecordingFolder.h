#pragma once

#include "Storage/FileError.h"
#include "Storage/FileLock.h"

#include <memory>
#include <vector>

#include <tl/expected.hpp>

namespace duzedi {

/// Where a recording lies until the user has decided about it. It outlives the program, so that nothing is lost when
/// that ends in the middle. `kind` names the folder of all recordings of a kind.
class RecordingFolder {
public:
    [[nodiscard]] static tl::expected<RecordingFolder, FileError> create(const QString &kind);
    /// Those that earlier runs have left, the oldest first. What another running program has is left to it.
    [[nodiscard]] static std::vector<RecordingFolder> left(const QString &kind);

    [[nodiscard]] const QString &path() const { return m_path; }
    void erase() const;

private:
    explicit RecordingFolder(QString path);

    QString m_path;
    std::shared_ptr<const FileLock> m_use;
};

}
