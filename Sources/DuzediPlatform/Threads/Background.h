#pragma once

#include <QFutureWatcher>
#include <QtConcurrentRun>

#include <type_traits>

namespace duzedi {

/// Runs `work` in the thread pool, then hands its result to `done` on this thread, unless `receiver` is gone by then.
/// `receiver` must live on this thread. (Qt 6.4's `QFuture::then` crashes when its context is gone.)
template <typename Work, typename Done>
void inBackground(QObject *receiver, Work work, Done done)
{
    using Result = std::invoke_result_t<Work>;
    auto *watcher = new QFutureWatcher<Result>(receiver);
    QObject::connect(watcher, &QFutureWatcherBase::finished, receiver, [watcher, done = std::move(done)] {
        watcher->deleteLater();
        done(watcher->result());
    });
    watcher->setFuture(QtConcurrent::run(std::move(work)));
}

}
