#include "Memory/VisualMemoryStore.h"

#include "Memory/CopiedText.h"
#include "Memory/TextMatching.h"
#include "Memory/VisualMemoryFiles.h"
#include "Storage/Files.h"

#include <QStandardPaths>

#include <algorithm>

namespace duzedi {

namespace {

/// The user's own marks stay, and so does what this analysis left empty and an earlier one had found.
VisualMemoryItem merged(VisualMemoryItem item, const VisualMemoryItem &stored)
{
    item.isFavorite = stored.isFavorite;
    item.isPinned = stored.isPinned;
    item.pinnedAt = stored.pinnedAt;
    item.manualTags = stored.manualTags;
    item.removedAutoTags = stored.removedAutoTags;

    const auto keep = [](auto &value, const auto &storedValue) {
        if (!value)
            value = storedValue;
    };
    keep(item.expiresAt, stored.expiresAt);
    keep(item.clipboardContentKind, stored.clipboardContentKind);
    keep(item.thumbnailPath, stored.thumbnailPath);
    keep(item.packagePath, stored.packagePath);
    keep(item.contextKind, stored.contextKind);
    keep(item.browserDeepCaptureStatus, stored.browserDeepCaptureStatus);
    if (item.contextText.isEmpty())
        item.contextText = stored.contextText;
    return item;
}

}

VisualMemoryStore::VisualMemoryStore(const QString &rootDirectory)
    : m_rootDirectory(rootDirectory)
    , m_thumbnailDirectory(rootDirectory + QStringLiteral("/Thumbnails"))
    , m_index(rootDirectory + QStringLiteral("/index.json"))
{
}

QString VisualMemoryStore::defaultRootDirectory()
{
    return QStandardPaths::writableLocation(QStandardPaths::GenericDataLocation)
        + QStringLiteral("/Ruzidizo/VisualMemory");
}

VisualMemoryResult VisualMemoryStore::load()
{
    const std::lock_guard turn(m_mutex);
    return apply([](Edit &) { return false; });
}

VisualMemoryResult VisualMemoryStore::upsert(const VisualMemoryItem &item)
{
    return edit([&](Edit &edit) { return add(edit, item); });
}

VisualMemoryResult VisualMemoryStore::upsert(const VisualMemoryItem &item, const QString &stagedFile)
{
    return edit([&](Edit &edit) {
        if (const auto placed = putInPlace(stagedFile, item.url.toLocalFile()); !placed) {
            edit.problems += placed.error().text();
            return false;
        }
        return add(edit, item);
    });
}

bool VisualMemoryStore::add(Edit &edit, VisualMemoryItem item)
{
    if (item.id.isEmpty())
        item.id = item.url.path();
    if (item.kind == ExportKind::clipboardText)
        item.ocrText = CopiedText::beginning(item.ocrText);

    const auto stored = std::find_if(edit.items.cbegin(), edit.items.cend(), [&](const VisualMemoryItem &other) {
        return other.id == item.id || other.url == item.url;
    });
    if (stored != edit.items.cend()) {
        item = merged(item, *stored);
        if (stored->id != item.id)
            edit.changes += {.remove = stored->id};
    } else if (m_usedBytes) {
        *m_usedBytes += storageByteCount({item});
    }
    edit.changes += {.put = item};
    return true;
}

VisualMemoryResult VisualMemoryStore::setAnalysis(const QString &id, const VisualMemoryAnalysis &analysis)
{
    return edit([&](Edit &edit) {
        if (!edit.find(id)) {
            if (analysis.thumbnailPath)
                std::ignore = eraseTree(*analysis.thumbnailPath);
            return false;
        }
        edit.change(id, [&](VisualMemoryItem &item) {
            item.summary = analysis.summary;
            item.tags = analysis.tags;
            item.ocrText = analysis.ocrText;
            item.thumbnailPath = analysis.thumbnailPath;
        });
        return true;
    });
}

VisualMemoryResult VisualMemoryStore::compact()
{
    return edit([&](Edit &edit) {
        if (const auto written = m_index.compact(); !written)
            edit.problems += written.error();
        return false;
    });
}

VisualMemoryResult VisualMemoryStore::remove(const QUrl &url)
{
    return edit([&](Edit &edit) {
        removeItems(edit, OwnFile::isErasedOrTrashed, [&](const VisualMemoryItem &item) { return item.url == url; });
        return true;
    });
}

VisualMemoryResult VisualMemoryStore::toggleFavorite(const QString &id)
{
    return edit([&](Edit &edit) {
        edit.change(id, [](VisualMemoryItem &item) { item.isFavorite = !item.isFavorite; });
        return true;
    });
}

VisualMemoryResult VisualMemoryStore::togglePinned(const QString &id, Date now)
{
    return edit([&](Edit &edit) {
        edit.change(id, [&](VisualMemoryItem &item) {
            item.isPinned = !item.isPinned;
            item.pinnedAt = item.isPinned ? std::optional(now) : std::nullopt;
        });
        return true;
    });
}

VisualMemoryResult VisualMemoryStore::addManualTag(const QString &id, const QString &tag)
{
    return edit([&](Edit &edit) {
        const auto added = VisualMemoryItem::normalizedTag(tag);
        const auto *item = edit.find(id);
        if (!item || added.isEmpty() || containsIgnoringCase(item->manualTags, added))
            return false;
        edit.change(id, [&](VisualMemoryItem &changed) { changed.manualTags += added; });
        return true;
    });
}

VisualMemoryResult VisualMemoryStore::removeManualTag(const QString &id, const QString &tag)
{
    return edit([&](Edit &edit) {
        const auto removed = VisualMemoryItem::normalizedTag(tag);
        edit.change(id, [&](VisualMemoryItem &item) {
            item.manualTags.removeIf([&](const QString &other) { return equalsIgnoringCase(other, removed); });
        });
        return !edit.changes.isEmpty();
    });
}

VisualMemoryResult VisualMemoryStore::removeAutoTag(const QString &id, const QString &tag)
{
    return edit([&](Edit &edit) {
        const auto removed = VisualMemoryItem::normalizedTag(tag);
        if (removed.isEmpty())
            return false;
        edit.change(id, [&](VisualMemoryItem &item) {
            item.removedAutoTags = VisualMemoryItem::normalizedUniqueTags(item.removedAutoTags + QStringList{removed});
        });
        return !edit.changes.isEmpty();
    });
}

bool VisualMemoryStore::removeItems(Edit &edit, OwnFile ownFile,
                                    const std::function<bool(const VisualMemoryItem &)> &isRemoved)
{
    QList<VisualMemoryItem> removed;
    std::copy_if(edit.items.begin(), edit.items.end(), std::back_inserter(removed), isRemoved);
    return release(edit, ownFile, removed);
}

bool VisualMemoryStore::release(Edit &edit, OwnFile ownFile, const QList<VisualMemoryItem> &removed)
{
    if (removed.isEmpty())
        return false;
    if (m_usedBytes)
        *m_usedBytes -= storageByteCount(removed);
    VisualMemoryFiles files(m_rootDirectory, edit.items);
    for (const auto &item : removed) {
        files.release(item, ownFile);
        edit.changes += {.remove = item.id};
    }
    edit.problems += files.problems();
    return true;
}

const VisualMemoryItem *VisualMemoryStore::Edit::find(const QString &id) const
{
    const auto found =
        std::find_if(items.begin(), items.end(), [&](const VisualMemoryItem &item) { return item.id == id; });
    return found == items.end() ? nullptr : &*found;
}

void VisualMemoryStore::Edit::change(const QString &id, const std::function<void(VisualMemoryItem &)> &change)
{
    const VisualMemoryItem *item = find(id);
    if (!item)
        return;
    VisualMemoryItem changed = *item;
    change(changed);
    changes += {.set = changed};
}

VisualMemoryResult VisualMemoryStore::edit(const std::function<bool(Edit &)> &change)
{
    const std::lock_guard turn(m_mutex);
    std::ignore = makePrivateFolder(m_rootDirectory); // saving tells what is wrong with it
    const FileLock lock = lockForChange(m_index.path());
    return apply(change);
}

VisualMemoryResult VisualMemoryStore::apply(const std::function<bool(Edit &)> &change)
{
    const auto state = m_index.refresh();
    if (state == VisualMemoryIndex::State::unreadable)
        return {{}, VisualMemoryFailure::unreadable, m_index.problem()};

    Edit edit{m_index.items(), {}, {}};
    if (!change(edit)) {
        if (state == VisualMemoryIndex::State::damaged)
            return {{}, VisualMemoryFailure::damaged, m_index.problem()};
        return {edit.items, {}, edit.problems.join(QStringLiteral("; "))};
    }
    const auto saved = save(edit, state);
    if (!saved)
        edit.problems += saved.error();
    return {saved ? m_index.items() : m_index.itemsAfter(edit.changes),
            saved ? std::nullopt : std::optional(VisualMemoryFailure::notSaved),
            edit.problems.join(QStringLiteral("; "))};
}

tl::expected<void, QString> VisualMemoryStore::save(Edit &edit, VisualMemoryIndex::State state)
{
    for (const auto &folder : {m_rootDirectory, m_thumbnailDirectory}) {
        if (const auto made = makePrivateFolder(folder); !made)
            return tl::unexpected(made.error().text());
    }
    if (state == VisualMemoryIndex::State::damaged) {
        const auto kept = setAside(m_index.path());
        if (!kept)
            return tl::unexpected(kept.error().text());
        edit.problems += m_index.problem() + QStringLiteral("; kept as ") + *kept;
    }
    return m_index.apply(edit.changes);
}

}
