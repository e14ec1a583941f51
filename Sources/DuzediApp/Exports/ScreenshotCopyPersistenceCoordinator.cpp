#include "Exports/ScreenshotCopyPersistenceCoordinator.h"

#include <QFutureWatcher>
#include <QtConcurrent>

namespace duzedi {

ScreenshotCopyPersistenceCoordinator::ScreenshotCopyPersistenceCoordinator(FloatingThumbnailFileStore store)
    : m_store(std::move(store))
    , m_thread(std::make_unique<QThreadPool>())
{
    m_thread->setMaxThreadCount(1);
}

ScreenshotCopyPersistenceCoordinator::~ScreenshotCopyPersistenceCoordinator()
{
    // A pool waits for its thread however long that takes. A disk that doesn't answer must not keep the program alive;
    // what it has got by now is recovered at the next start.
    if (!m_thread->waitForDone(0))
        static_cast<void>(m_thread.release());
}

void ScreenshotCopyPersistenceCoordinator::persist(const QImage &image, const QString &exportFolder, Done done)
{
    const auto write = [store = m_store, image, exportFolder, date = Date::now()] {
        return store.store(image, date).and_then([&](const QUrl &file) {
            return store.save(file, exportFolder, date);
        });
    };
    const QFuture<Saved> result = QtConcurrent::run(m_thread.get(), write);
    m_jobs.push_back({result, std::move(done)});

    auto *watcher = new QFutureWatcher<Saved>(this);
    connect(watcher, &QFutureWatcher<Saved>::finished, this, [this, watcher] {
        watcher->deleteLater();
        deliver();
    });
    watcher->setFuture(result);
}

bool ScreenshotCopyPersistenceCoordinator::flush(std::chrono::milliseconds limit)
{
    const bool isDone = m_thread->waitForDone(static_cast<int>(limit.count()));
    deliver();
    return isDone;
}

void ScreenshotCopyPersistenceCoordinator::deliver()
{
    while (!m_jobs.empty() && m_jobs.front().result.isFinished()) {
        const Job job = std::move(m_jobs.front());
        m_jobs.pop_front();
        job.done(job.result.result());
    }
}

}
