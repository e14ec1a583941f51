#pragma once

#include "Storage/FileError.h"
#include "Storage/FileLock.h"
#include "Values/Date.h"

#include <QFileInfo>
#include <QList>
#include <QUrl>

#include <tl/expected.hpp>

#include <memory>

class QImage;

namespace duzedi {

/// Screenshots that are finished but not yet in the export folder: PNG files in a private folder. Each of them leaves
/// it by `save` or by `remove`. All functions can be called from any thread; `store`, `recover` and `save` take their
/// time.
class FloatingThumbnailFileStore {
public:
    explicit FloatingThumbnailFileStore(QString folder = standardFolder());

    [[nodiscard]] tl::expected<QUrl, FileError> store(const QImage &picture, Date date) const;
    /// The files that an earlier run left behind. To be called once at start, before anything is stored. None while the
    /// program also runs on another display of this user, since they may be that one's.
    [[nodiscard]] QFileInfoList leftBehind();
    /// Moves them to the export folder, since nobody decided against them. Answers where they are now.
    [[nodiscard]] QList<QUrl> recover(const QFileInfoList &leftBehind, const QString &exportFolder) const;

    /// Moves a file to the export folder. After a failure it is still here.
    [[nodiscard]] tl::expected<QUrl, FileError> save(const QUrl &file, const QString &exportFolder, Date date) const;
    /// Deletes one of the store's own files, and no others.
    void remove(const QUrl &file) const;
    [[nodiscard]] bool contains(const QUrl &file) const;

private:
    [[nodiscard]] static QString standardFolder();

    QString m_folder;
    std::shared_ptr<FileLock> m_use; // shared by all that may have files here
};

}
