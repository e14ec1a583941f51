#include "Memory/VisualMemoryStore.h"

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
    return edit([&](Edit &edit) {
        auto added = item;
        if (added.id.isEmpty())
            added.id = added.url.path();

        const auto stored = std::find_if(edit.items.cbegin(), edit.items.cend(), [&](const VisualMemoryItem &other) {
            return other.id == added.id || other.url == added.url;
        });
        if (stored != edit.items.cend()) {
            added = merged(added, *stored);
            edit.items.erase(stored);
        }
        edit.items.prepend(added);
        return true;
    });
}

VisualMemoryResult VisualMemoryStore::remove(const QUrl &url)
{
    return edit([&](Edit &edit) {
        removeItems(edit, OwnFile::isErased, [&](const VisualMemoryItem &item) { return item.url == url; });
        return true;
    });
}

VisualMemoryResult VisualMemoryStore::toggleFavorite(const QString &id)
{
    return edit([&](Edit &edit) {
        if (auto *item = edit.find(id))
            item->isFavorite = !item->isFavorite;
        return true;
    });
}

VisualMemoryResult VisualMemoryStore::togglePinned(const QString &id, Date now)
{
    return edit([&](Edit &edit) {
        if (auto *item = edit.find(id)) {
            item->isPinned = !item->isPinned;
            item->pinnedAt = item->isPinned ? std::optional(now) : std::nullopt;
        }
        return true;
    });
}

VisualMemoryResult VisualMemoryStore::addManualTag(const QString &id, const QString &tag)
{
    return edit([&](Edit &edit) {
        const auto added = VisualMemoryItem::normalizedTag(tag);
        auto *item = edit.find(id);
        if (!item || added.isEmpty() || containsIgnoringCase(item->manualTags, added))
            return false;
        item->manualTags += added;
        return true;
    });
}

VisualMemoryResult VisualMemoryStore::removeManualTag(const QString &id, const QString &tag)
{
    return edit([&](Edit &edit) {
        const auto removed = VisualMemoryItem::normalizedTag(tag);
        auto *item = edit.find(id);
        if (!item)
            return false;
        item->manualTags.removeIf([&](const QString &other) { return equalsIgnoringCase(other, removed); });
        return true;
    });
}

VisualMemoryResult VisualMemoryStore::removeAutoTag(const QString &id, const QString &tag)
{
    return edit([&](Edit &edit) {
        const auto removed = VisualMemoryItem::normalizedTag(tag);
        auto *item = edit.find(id);
        if (!item || removed.isEmpty())
            return false;
        item->removedAutoTags = VisualMemoryItem::normalizedUniqueTags(item->removedAutoTags + QStringList{removed});
        return true;
    });
}

bool VisualMemoryStore::removeItems(Edit &edit, OwnFile ownFile,
                                    const std::function<bool(const VisualMemoryItem &)> &isRemoved) const
{
    QList<VisualMemoryItem> removed;
    QList<VisualMemoryItem> kept;
    for (const auto &item : std::as_const(edit.items))
        (isRemoved(item) ? removed : kept) += item;
    if (removed.isEmpty())
        return false;

    VisualMemoryFiles files(m_rootDirectory, edit.items);
    for (const auto &item : std::as_const(removed))
        files.release(item, ownFile);
    edit.items = kept;
    edit.problems = files.problems();
    return true;
}

VisualMemoryItem *VisualMemoryStore::Edit::find(const QString &id)
{
    const auto isWanted = [&](const VisualMemoryItem &item) { return item.id == id; };
    const auto found = std::find_if(items.cbegin(), items.cend(), isWanted);
    return found == items.cend() ? nullptr : &items[found - items.cbegin()];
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

    Edit edit{m_index.items(), {}};
    if (!change(edit)) {
        if (state == VisualMemoryIndex::State::damaged)
            return {{}, VisualMemoryFailure::damaged, m_index.problem()};
        return {edit.items, {}, {}};
    }
    const auto saved = save(edit, state);
    if (!saved)
        edit.problems += saved.error();
    return {saved ? m_index.items() : edit.items, saved ? std::nullopt : std::optional(VisualMemoryFailure::notSaved),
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
    return m_index.write(edit.items);
}

}
