#include "Memory/VisualMemoryStore.h"

#include "Memory/VisualMemoryFiles.h"
#include "Memory/VisualMemoryOrdering.h"
#include "Preferences/AppPreferences.h"
#include "Preferences/Retention.h"
#include "Storage/Files.h"

#include <algorithm>
#include <functional>
#include <vector>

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
        auto total = storageByteCount(edit.items);
        if (total <= *most)
            return false;

        std::vector<qsizetype> candidates;
        for (qsizetype i = 0; i < edit.items.size(); ++i) {
            if (!edit.items.at(i).isPermanentlyRetained())
                candidates.push_back(i);
        }
        std::stable_sort(candidates.begin(), candidates.end(),
                         [&](qsizetype a, qsizetype b) { return leavesBefore(edit.items.at(a), edit.items.at(b)); });

        VisualMemoryFiles files(m_rootDirectory, edit.items);
        std::size_t count = 0;
        for (; count < candidates.size() && total > *most; ++count) {
            const auto &item = edit.items.at(candidates[count]);
            total -= std::min(total, storageByteCount({item}));
            files.release(item, OwnFile::isErasedOrTrashed);
        }
        edit.problems = files.problems();

        candidates.resize(count);
        std::sort(candidates.begin(), candidates.end(), std::greater<>());
        for (const auto position : candidates)
            edit.items.removeAt(position);
        return count > 0;
    });
}

std::int64_t VisualMemoryStore::storageByteCount(const QList<VisualMemoryItem> &items) const
{
    return duzedi::storageByteCount(m_rootDirectory, items);
}

}
