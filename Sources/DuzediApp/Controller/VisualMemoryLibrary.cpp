#include "Controller/VisualMemoryLibrary.h"

#include "Preferences/AppPreferences.h"
#include "Shell/Log/RuntimeLogger.h"

#include <QElapsedTimer>

#include <algorithm>

namespace duzedi {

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

void VisualMemoryLibrary::cleanUp(const AppPreferences &preferences)
{
    run([preferences](VisualMemoryStore &store) {
        QElapsedTimer time;
        time.start();
        QStringList reports;
        VisualMemoryResult result;
        const auto step = [&](const VisualMemoryResult &left) {
            result = left;
            if (!left.report.isEmpty())
                reports.append(left.report);
            return !left.failure;
        };
        // After a failure the next step would only fail again.
        if (step(store.cleanupMissingFiles()) && step(store.cleanupExpiredItems(preferences, Date::now())))
            step(store.cleanupStorageLimit(preferences.visualMemoryStorageLimit));
        result.report = reports.join(QStringLiteral("; "));
        RuntimeLogger::log(
            QStringLiteral("visualMemory cleanup items=%1 elapsedMs=%2").arg(result.items.size()).arg(time.elapsed()));
        return result;
    });
}

void VisualMemoryLibrary::run(Task task)
{
    m_thread.start([this, task = std::move(task)] {
        const VisualMemoryResult result = task(m_store);
        QMetaObject::invokeMethod(
            this, [this, result] { publish(result); }, Qt::QueuedConnection);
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

bool differInRetention(const AppPreferences &a, const AppPreferences &b)
{
    const auto kinds = allCases<ExportKind>();
    return a.visualMemoryStorageLimit != b.visualMemoryStorageLimit
        || std::any_of(kinds.begin(), kinds.end(),
                       [&](ExportKind kind) { return retentionPeriod(a, kind) != retentionPeriod(b, kind); });
}

}
