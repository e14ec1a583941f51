#pragma once

#include "Storage/FileError.h"
#include "Values/Date.h"

#include <QList>
#include <QUrl>

#include <tl/expected.hpp>

class QImage;

namespace duzedi {

/// Screenshots that are finished but not yet in the export folder: PNG files in a private folder. Each of them leaves
/// it by `save` or by `remove`. All functions can be called from any thread; the first two take their time.
class FloatingThumbnailFileStore {
public:
    explicit FloatingThumbnailFileStore(QString folder = standardFolder());

    [[nodiscard]] tl::expected<QUrl, FileError> store(const QImage &picture, Date date) const;
    /// Moves every file that an earlier run left behind to the export folder, since nobody decided against them.
    /// To be called once at start, before anything is stored. Answers where they are now.
    QList<QUrl> recover(const QString &exportFolder) const;

    /// Moves a file to the export folder. After a failure it is still here.
    [[nodiscard]] tl::expected<QUrl, FileError> save(const QUrl &file, const QString &exportFolder, Date date) const;
    /// Deletes one of the store's own files, and no others.
    void remove(const QUrl &file) const;
    [[nodiscard]] bool contains(const QUrl &file) const;

private:
    [[nodiscard]] static QString standardFolder();

    QString m_folder;
};

}
