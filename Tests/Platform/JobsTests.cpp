#include "Threads/Jobs.h"

#include <QCoreApplication>
#include <QSemaphore>
#include <QThreadPool>

#include <gtest/gtest.h>

using namespace duzedi;

namespace {

/// Works until it is asked to stop.
struct EndlessWork {
    QSemaphore &stopped;

    int operator()(const std::stop_token &stop) const
    {
        while (!stop.stop_requested())
            QThread::yieldCurrentThread();
        stopped.release();
        return 1;
    }
};

class Jobs : public testing::Test {
protected:
    void deliver()
    {
        ASSERT_TRUE(jobPool().waitForDone(20'000));
        QCoreApplication::sendPostedEvents();
    }

    int argc = 0;
    QCoreApplication application{argc, nullptr};
    QSemaphore stopped;
};

}

TEST_F(Jobs, BringTheirResultUnlessTheyAreStopped)
{
    QObject receiver;
    QList<int> results;
    const auto done = [&](int result) { results += result; };
    startJob(&receiver, EndlessWork{stopped}, done).request_stop();
    startJob(
        &receiver, [](const std::stop_token &) { return 2; }, done);
    deliver();
    EXPECT_EQ(results, QList<int>{2});
    EXPECT_EQ(stopped.available(), 1);
}

TEST_F(Jobs, StopWhenNobodyWaitsForThem)
{
    {
        QObject receiver;
        startJob(&receiver, EndlessWork{stopped}, [](int) { FAIL(); });
    }
    deliver();
    EXPECT_EQ(stopped.available(), 1);
}
