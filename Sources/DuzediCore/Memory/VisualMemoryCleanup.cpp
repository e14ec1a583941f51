#include "Memory/VisualMemoryStore.h"

#include "Memory/VisualMemoryFiles.h"
#include "Memory/VisualMemoryOrdering.h"
#include "Preferences/AppPreferences.h"
#include "Preferences/Retention.h"
#include "Storage/Files.h"

#include <algorithm>
#include <iterator>

namespace duzedi {

namespace {

/// A folder that may not be entered, or a disk that answers with an error, says nothing about the file.
bool isGone(const QString &path, const Drives &drives)
{
    const auto stamp = fileStamp(path);
    if (stamp)
        return false;
    const bool isNowhere = stamp.error().isMissing() || stamp.error().code == std::errc::not_a_directory;
    return isNowhere && !drives.isAway(path);
}

/// The order in which items make room: oldest first.
bool leavesBefore(const VisualMemoryItem &a, const VisualMemoryItem &b)
{
    return a.createdAt != b.createdAt ? a.createdAt < b.createdAt : VisualMemoryOrdering::idPrecedes(a.id, b.id);
}

}

VisualMemoryResult VisualMemoryStore::cleanupMissingFiles(const Drives &drives)
{
    return edit([&](Edit &edit) {
        m_usedBytes.reset();
        return removeItems(edit, OwnFile::stays,
                           [&](const VisualMemoryItem &item) { return isGone(item.url.path(), drives); });
    });
}

VisualMemoryResult VisualMemoryStore::cleanupExpiredItems(Date now)
{
    return edit([&](Edit &edit) {
        return removeItems(edit, OwnFile::isErasedOrTrashed, [&](const VisualMemoryItem &item) {
            return !item.isPermanentlyRetained() && item.expiresAt && *item.expiresAt <= now;
        });
    });
}

VisualMemoryResult VisualMemoryStore::cleanupExpiredItems(const AppPreferences &preferences, Date now)
{
    return edit([&](Edit &edit) {
        return removeItems(edit, OwnFile::isErasedOrTrashed, [&](const VisualMemoryItem &item) {
            return !item.isPermanentlyRetained()
                && hasExpired(retentionPeriod(preferences, item.kind), item.createdAt, now);
        });
    });
}

VisualMemoryResult VisualMemoryStore::cleanupStorageLimit(VisualMemoryStorageLimit limit)
{
    const auto most = byteLimit(limit);
    if (!most)
        return load();

    return edit([&](Edit &edit) {
        if (m_usedBytes && *m_usedBytes <= *most)
            return false;
        m_usedBytes = storageByteCount(edit.items); // nothing goes on the strength of a guess
        if (*m_usedBytes <= *most)
            return false;

        QList<VisualMemoryItem> candidates;
        std::copy_if(edit.items.begin(), edit.items.end(), std::back_inserter(candidates),
                     [](const VisualMemoryItem &item) { return !item.isPermanentlyRetained(); });
        std::stable_sort(candidates.begin(), candidates.end(), &leavesBefore);
        qsizetype count = 0;
        for (auto left = *m_usedBytes; count < candidates.size() && left > *most; ++count)
            left -= storageByteCount({candidates[count]});
        return release(edit, OwnFile::isErasedOrTrashed, candidates.mid(0, count));
    });
}

std::int64_t VisualMemoryStore::storageByteCount(const QList<VisualMemoryItem> &items) const
{
    return duzedi::storageByteCount(m_rootDirectory, items);
}

}
