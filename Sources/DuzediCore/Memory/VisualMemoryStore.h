#pragma once

#include "Memory/RetentionPeriod.h"
#include "Memory/VisualMemoryFiles.h"
#include "Memory/VisualMemoryIndex.h"
#include "Memory/VisualMemoryItem.h"
#include "Storage/Drives.h"

#include <QList>

#include <cstdint>
#include <functional>
#include <mutex>
#include <optional>

namespace duzedi {

struct AppPreferences;

enum class VisualMemoryFailure {
    unreadable, // the library may be full, but can't be looked at now: it was left alone, and `items` says nothing
    damaged, // its file holds no library: `items` is empty, and the next change sets the file aside
    notSaved, // `items` is what should have been saved
};

/// What a call to the store left behind.
struct VisualMemoryResult {
    QList<VisualMemoryItem> items; // the whole library, in stored order
    std::optional<VisualMemoryFailure> failure;
    QString report; // one line for the log when anything went wrong, also when the call succeeded in spite of it
};

/// The library on disk. Each change is safe there when its call returns. Calls from several threads take turns, and so
/// do changes from several processes.
class VisualMemoryStore {
public:
    explicit VisualMemoryStore(const QString &rootDirectory = defaultRootDirectory());
    static QString defaultRootDirectory();

    [[nodiscard]] const QString &rootDirectory() const { return m_rootDirectory; }
    [[nodiscard]] const QString &thumbnailDirectory() const { return m_thumbnailDirectory; }

    VisualMemoryResult load();
    /// Brings the stored files into the form that is read fastest, if they have grown out of it.
    VisualMemoryResult compact();

    /// Adds an item at the front. One with the same id or file gives way to it, but hands on the user's own marks.
    VisualMemoryResult upsert(const VisualMemoryItem &item);
    /// The same for an item whose file was staged: both get into the library together.
    VisualMemoryResult upsert(const VisualMemoryItem &item, const QString &stagedFile);
    /// What was found out about an item's file. An item that is gone meanwhile stays so.
    VisualMemoryResult setAnalysis(const QString &id, const VisualMemoryAnalysis &analysis);
    /// Removes the items of a file, and the file with all that belongs to it. What lies outside the library goes to the
    /// trash.
    VisualMemoryResult remove(const QUrl &url);

    VisualMemoryResult toggleFavorite(const QString &id);
    VisualMemoryResult togglePinned(const QString &id, Date now);
    VisualMemoryResult addManualTag(const QString &id, const QString &tag);
    VisualMemoryResult removeManualTag(const QString &id, const QString &tag);
    /// Hides an automatic tag for good, also when a new analysis finds it again.
    VisualMemoryResult removeAutoTag(const QString &id, const QString &tag);

    /// Drops items whose file is gone, unless its drive is.
    VisualMemoryResult cleanupMissingFiles(const Drives &drives = Drives::current());
    /// Removes items by the date that each carries.
    VisualMemoryResult cleanupExpiredItems(Date now);
    /// Removes items that are older than the preferences allow for their kind.
    VisualMemoryResult cleanupExpiredItems(const AppPreferences &preferences, Date now);
    /// Removes the oldest items until the rest fits. Favourites and pinned items always stay.
    VisualMemoryResult cleanupStorageLimit(VisualMemoryStorageLimit limit);

    /// The space that the files of the items take, each counted once.
    [[nodiscard]] std::int64_t storageByteCount(const QList<VisualMemoryItem> &items) const;

private:
    /// The list as it is, and what is to become of it.
    struct Edit {
        const QList<VisualMemoryItem> &items;
        QList<VisualMemoryChange> changes;
        QStringList problems;

        [[nodiscard]] const VisualMemoryItem *find(const QString &id) const;
        /// Changes the item, if there is one.
        void change(const QString &id, const std::function<void(VisualMemoryItem &)> &change);
    };
    /// Runs a change on the current list, which is saved when the change answers true. Other processes wait.
    VisualMemoryResult edit(const std::function<bool(Edit &)> &change);
    VisualMemoryResult apply(const std::function<bool(Edit &)> &change);
    tl::expected<void, QString> save(Edit &edit, VisualMemoryIndex::State state);
    bool add(Edit &edit, VisualMemoryItem item);
    /// Takes items out of the list, with their files. False when there are none.
    bool removeItems(Edit &edit, OwnFile ownFile, const std::function<bool(const VisualMemoryItem &)> &isRemoved);
    bool release(Edit &edit, OwnFile ownFile, const QList<VisualMemoryItem> &removed);

    QString m_rootDirectory;
    QString m_thumbnailDirectory;
    std::mutex m_mutex;
    VisualMemoryIndex m_index;
    /// The space that the files took when all were last looked at, with what has come and gone since: looking at
    /// thousands of files for each new one would take longer than everything else.
    std::optional<std::int64_t> m_usedBytes;
};

}
