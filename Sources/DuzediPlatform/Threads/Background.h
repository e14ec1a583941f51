#pragma once

#include <QFutureWatcher>
#include <QtConcurrentRun>

#include <atomic>
#include <chrono>
#include <memory>
#include <type_traits>

namespace duzedi {

/// Work in the background whose result isn't handed over yet.
class ResultOnItsWay {
public:
    ResultOnItsWay() { ++count; }
    ~ResultOnItsWay() { --count; }
    ResultOnItsWay(const ResultOnItsWay &) = delete;
    ResultOnItsWay &operator=(const ResultOnItsWay &) = delete;

    [[nodiscard]] static bool isAny() { return count > 0; }

private:
    static inline std::atomic<int> count = 0;
};

/// Runs `work` in the thread pool, then hands its result to `done` on this thread, unless `receiver` is gone by then.
/// `receiver` must live on this thread. (Qt 6.4's `QFuture::then` crashes when its context is gone.)
template <typename Work, typename Done>
void inBackground(QObject *receiver, Work work, Done done)
{
    using Result = std::invoke_result_t<Work>;
    auto *watcher = new QFutureWatcher<Result>(receiver);
    QObject::connect(watcher, &QFutureWatcherBase::finished, receiver,
                     [watcher, done = std::move(done), onItsWay = std::make_shared<ResultOnItsWay>()]() mutable {
                         const auto arrived = std::move(onItsWay); // the connection lives on for a while
                         watcher->deleteLater();
                         done(watcher->result());
                     });
    watcher->setFuture(QtConcurrent::run(std::move(work)));
}

/// For the end of the program: lets every result that is on its way arrive, as long as patience lasts. A disk or
/// another program may never answer.
void finishBackgroundWork(std::chrono::milliseconds patience);

}
