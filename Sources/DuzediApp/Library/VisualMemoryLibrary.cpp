#include "Library/VisualMemoryLibrary.h"

#include "Preferences/Retention.h"
#include "Shell/Log/RuntimeLogger.h"

#include <QElapsedTimer>

namespace duzedi {

namespace {

/// Takes a first step, then drops what the preferences leave no time or space for.
VisualMemoryResult thenTidyUp(const std::function<VisualMemoryResult()> &first, VisualMemoryStore &store,
                              const AppPreferences &preferences)
{
    QStringList reports;
    VisualMemoryResult result;
    for (const std::function<VisualMemoryResult()> &step :
         {first, {[&] { return store.cleanupExpiredItems(preferences, Date::now()); }}, {[&] {
              return store.cleanupStorageLimit(preferences.visualMemoryStorageLimit);
          }}}) {
        result = step();
        if (!result.report.isEmpty())
            reports.append(result.report);
        if (result.failure) // the next step would only fail again
            break;
    }
    result.report = reports.join(QStringLiteral("; "));
    return result;
}

}

VisualMemoryLibrary::VisualMemoryLibrary()
{
    m_thread.setMaxThreadCount(1);
}

VisualMemoryLibrary::~VisualMemoryLibrary()
{
    m_thread.waitForDone();
}

void VisualMemoryLibrary::load()
{
    run(&VisualMemoryStore::load);
}

void VisualMemoryLibrary::cleanUp(const AppPreferences &preferences, std::function<void()> done)
{
    m_retention = preferences;
    const Task tidyUp = [preferences](VisualMemoryStore &store) {
        QElapsedTimer time;
        time.start();
        const auto result = thenTidyUp([&] { return store.cleanupMissingFiles(); }, store, preferences);
        RuntimeLogger::log(
            QStringLiteral("visualMemory cleanup items=%1 elapsedMs=%2").arg(result.items.size()).arg(time.elapsed()));
        return result;
    };
    run(tidyUp, std::move(done));
}

void VisualMemoryLibrary::measure(std::function<void(std::int64_t)> done)
{
    m_thread.start([this, items = m_items, done = std::move(done)] {
        const std::int64_t bytes = m_store.storageByteCount(items);
        QMetaObject::invokeMethod(
            this, [done, bytes] { done(bytes); }, Qt::QueuedConnection);
    });
}

void VisualMemoryLibrary::record(VisualMemoryItem item)
{
    if (m_retention)
        item.expiresAt = expirationDate(retentionPeriod(*m_retention, item.kind), item.createdAt);
    run([item = std::move(item), retention = m_retention](VisualMemoryStore &store) {
        const auto add = [&] { return store.upsert(item); };
        const auto result = retention ? thenTidyUp(add, store, *retention) : add();
        RuntimeLogger::log(QStringLiteral("visualMemory recorded kind=%1 url=%2 items=%3")
                               .arg(rawValue(item.kind), item.url.path())
                               .arg(result.items.size()));
        return result;
    });
}

void VisualMemoryLibrary::remove(const QUrl &url)
{
    run([url](VisualMemoryStore &store) { return store.remove(url); });
}

void VisualMemoryLibrary::toggleFavorite(const QString &id)
{
    run([id](VisualMemoryStore &store) { return store.toggleFavorite(id); });
}

void VisualMemoryLibrary::togglePinned(const QString &id)
{
    run([id](VisualMemoryStore &store) { return store.togglePinned(id, Date::now()); });
}

void VisualMemoryLibrary::run(Task task, std::function<void()> done)
{
    m_thread.start([this, task = std::move(task), done = std::move(done)] {
        const VisualMemoryResult result = task(m_store);
        const auto report = [this, result, done] {
            publish(result);
            if (done)
                done();
        };
        QMetaObject::invokeMethod(this, report, Qt::QueuedConnection);
    });
}

void VisualMemoryLibrary::publish(const VisualMemoryResult &result)
{
    if (!result.report.isEmpty())
        RuntimeLogger::log(QStringLiteral("visualMemory ") + result.report);
    // Only what the disk holds is shown.
    if (result.failure == VisualMemoryFailure::unreadable || result.failure == VisualMemoryFailure::notSaved
        || result.items == m_items)
        return;
    m_items = result.items;
    Q_EMIT itemsChanged();
}

}
