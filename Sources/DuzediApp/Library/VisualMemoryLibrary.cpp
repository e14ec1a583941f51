#include "Library/VisualMemoryLibrary.h"

#include "Imaging/PictureFile.h"
#include "Library/VisualMemoryAnalyzer.h"
#include "Preferences/Retention.h"
#include "Shell/Log/RuntimeLogger.h"
#include "Storage/Files.h"
#include "Threads/Background.h"

#include <QElapsedTimer>

namespace duzedi {

namespace {

/// One that takes its time to be read, such as a photo or a long page: more than two large screens.
bool isLargePicture(const VisualMemoryItem &item)
{
    constexpr qint64 manyPixels = 16'000'000;
    const QSize size = pictureSize(item.url.toLocalFile());
    return qint64{size.width()} * size.height() > manyPixels;
}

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
    for (QThreadPool *pool : {&m_analysis, &m_largeAnalysis}) {
        pool->setMaxThreadCount(1);
        pool->setThreadPriority(QThread::LowestPriority);
    }
}

VisualMemoryLibrary::~VisualMemoryLibrary()
{
    m_stop.request_stop(); // nothing is analysed from now on
    m_thread.waitForDone();
    for (QThreadPool *pool : {&m_analysis, &m_largeAnalysis}) {
        pool->clear();
        pool->waitForDone();
    }
    m_thread.waitForDone(); // for what had just been found out
}

bool VisualMemoryLibrary::owns(const QUrl &file) const
{
    return file.toLocalFile().startsWith(m_store.rootDirectory() + u'/');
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
        removeUnplacedItems(store.rootDirectory());
        removeStagedFiles(store.thumbnailDirectory());
        store.compact();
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

void VisualMemoryLibrary::tidyUp()
{
    if (m_retention)
        run([preferences = *m_retention](VisualMemoryStore &store) {
            return thenTidyUp([&] { return store.load(); }, store, preferences);
        });
}

void VisualMemoryLibrary::record(VisualMemoryItem item)
{
    add(std::move(item), std::nullopt);
}

void VisualMemoryLibrary::add(VisualMemoryItem item, const std::optional<QString> &stagedFile)
{
    if (m_retention)
        item.expiresAt = expirationDate(retentionPeriod(*m_retention, item.kind), item.createdAt);
    run([this, item, stagedFile, retention = m_retention](VisualMemoryStore &store) {
        const auto add = [&] { return stagedFile ? store.upsert(item, *stagedFile) : store.upsert(item); };
        const auto result = retention ? thenTidyUp(add, store, *retention) : add();
        RuntimeLogger::log(QStringLiteral("visualMemory recorded kind=%1 url=%2 items=%3")
                               .arg(rawValue(item.kind), item.url.path())
                               .arg(result.items.size()));
        analyze(item);
        return result;
    });
}

void VisualMemoryLibrary::recordCopiedText(const QString &text, const VisualMemorySource &source)
{
    stage([text, source](const QString &root) { return stageCopiedText(text, source, root); });
}

void VisualMemoryLibrary::recordCopiedImage(const QByteArray &file, const VisualMemorySource &source)
{
    stage([file, source](const QString &root) { return stageCopiedImage(file, source, root); });
}

void VisualMemoryLibrary::stage(Staging staging)
{
    const auto work = [staging = std::move(staging), root = m_store.rootDirectory()] { return staging(root); };
    inBackground(this, work, [this](const tl::expected<StagedItem, FileError> &staged) {
        if (staged)
            add(staged->item, staged->file);
        else
            RuntimeLogger::log(QStringLiteral("clipboard record failed error=") + staged.error().text());
    });
}

void VisualMemoryLibrary::analyze(const VisualMemoryItem &item)
{
    if (item.kind == ExportKind::clipboardText || m_stop.stop_requested())
        return; // a text says everything itself
    const auto work = [this, item, stop = m_stop.get_token()] {
        const auto analysis = LocalVisualMemoryAnalyzer(m_store.thumbnailDirectory()).analyze(item, stop);
        if (!analysis)
            RuntimeLogger::log(QStringLiteral("visualMemory analyze failed url=%1 error=%2")
                                   .arg(item.url.path(), analysis.error().text()));
        else if (!stop.stop_requested())
            run([id = item.id.isEmpty() ? item.url.path() : item.id, analysis = *analysis](VisualMemoryStore &store) {
                return store.setAnalysis(id, analysis);
            });
    };
    m_analysis.start([this, item, work] {
        if (isLargePicture(item))
            m_largeAnalysis.start(work);
        else
            work();
    });
}

/// What the last run of the program didn't get to.
void VisualMemoryLibrary::resumeAnalysis()
{
    constexpr double day = 24 * 60 * 60;
    m_hasResumedAnalysis = true;
    for (const VisualMemoryItem &item : std::as_const(m_items)) {
        if (!item.thumbnailPath && item.createdAt.seconds > Date::now().seconds - day)
            analyze(item);
    }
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

void VisualMemoryLibrary::addManualTag(const QString &id, const QString &tag)
{
    run([id, tag](VisualMemoryStore &store) { return store.addManualTag(id, tag); });
}

void VisualMemoryLibrary::removeManualTag(const QString &id, const QString &tag)
{
    run([id, tag](VisualMemoryStore &store) { return store.removeManualTag(id, tag); });
}

void VisualMemoryLibrary::removeAutoTag(const QString &id, const QString &tag)
{
    run([id, tag](VisualMemoryStore &store) { return store.removeAutoTag(id, tag); });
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
        || result.items.isSharedWith(m_items))
        return;
    m_items = result.items;
    Q_EMIT itemsChanged();
    if (!m_hasResumedAnalysis)
        resumeAnalysis();
}

}
