#include "Threads/Background.h"

#include <QCoreApplication>
#include <QDeadlineTimer>
#include <QThreadPool>

namespace duzedi {

void finishBackgroundWork(std::chrono::milliseconds patience)
{
    QThreadPool &pool = *QThreadPool::globalInstance();
    QDeadlineTimer limit(patience);
    // That the pool is idle isn't enough: a result may still be in the queue of events.
    do {
        pool.waitForDone(static_cast<int>(limit.remainingTime()));
        QCoreApplication::sendPostedEvents(); // may begin more work
    } while ((pool.activeThreadCount() > 0 || ResultOnItsWay::isAny()) && !limit.hasExpired());
}

}
