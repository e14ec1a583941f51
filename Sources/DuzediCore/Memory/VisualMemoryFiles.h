#pragma once

#include "Memory/VisualMemoryItem.h"

#include <QHash>
#include <QList>
#include <QStringList>

#include <cstdint>

namespace duzedi {

/// What becomes of an item's own file when the item leaves the library.
/// Thumbnail and package always go: they belong to the library.
enum class OwnFile {
    stays,
    isErasedOrTrashed, // what lies in the library is erased, the user's exports outside of it go to the trash
};

/// Deletes the files of items that leave the library. The paths come from a stored file, so nothing is taken on trust:
/// only what has the right kind, lies where the library puts it and is used by no other item.
class VisualMemoryFiles {
public:
    VisualMemoryFiles(const QString &rootDirectory, const QList<VisualMemoryItem> &items);

    /// To be called once for each item that leaves the list.
    void release(const VisualMemoryItem &item, OwnFile ownFile);

    /// What should have gone and didn't, in words for the log.
    [[nodiscard]] const QStringList &problems() const { return m_problems; }

private:
    void releaseOwnFile(const QString &path, OwnFile ownFile);
    void releaseThumbnail(const QString &path);
    void releasePackage(const QString &path);
    void erase(const QString &path);
    [[nodiscard]] bool isInLibrary(const QString &path) const;
    [[nodiscard]] bool isUsed(const QString &path) const { return m_uses.value(path) > 0; }

    QString m_root; // free of links
    QHash<QString, int> m_uses;
    QStringList m_problems;
};

/// The space that the files of the items take, each counted once.
[[nodiscard]] std::int64_t storageByteCount(const QString &rootDirectory, const QList<VisualMemoryItem> &items);

}
