#pragma once

#include <QFutureWatcher>
#include <QtConcurrentRun>

#include <stop_token>
#include <type_traits>

class QThreadPool;

namespace duzedi {

/// Where jobs run, so that they never hold up what `inBackground` saves.
[[nodiscard]] QThreadPool &jobPool();

/// Runs `work(std::stop_token)`, which may take long, and hands its result to `done` on this thread. It is asked to
/// stop and its result forgotten when `receiver` is gone or somebody uses the stop source that comes back. The end of
/// the program doesn't wait for jobs: what saves the user's work belongs into `inBackground`.
template <typename Work, typename Done>
std::stop_source startJob(QObject *receiver, Work work, Done done)
{
    using Result = std::invoke_result_t<Work, std::stop_token>;
    const std::stop_source source;
    auto *watcher = new QFutureWatcher<Result>(receiver);
    QObject::connect(watcher, &QFutureWatcherBase::finished, receiver,
                     [watcher, source, done = std::move(done)]() mutable {
                         watcher->deleteLater();
                         if (!source.stop_requested())
                             done(watcher->result());
                     });
    QObject::connect(watcher, &QObject::destroyed, [source]() mutable { source.request_stop(); });
    watcher->setFuture(QtConcurrent::run(&jobPool(), std::move(work), source.get_token()));
    return source;
}

}
