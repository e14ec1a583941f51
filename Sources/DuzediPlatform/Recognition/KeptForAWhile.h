#pragma once

#include "Threads/SpareMemory.h"

#include <QCoreApplication>
#include <QTimer>

#include <chrono>
#include <memory>
#include <mutex>

namespace duzedi {

/// Something large that is loaded when it is needed and stays for a minute after it was last asked for.
template <typename Content>
class KeptForAWhile {
public:
    template <typename Load>
    std::shared_ptr<const Content> get(Load load)
    {
        const std::lock_guard lock(m_mutex);
        if (!m_content)
            m_content = load();
        m_lastUse = Clock::now();
        if (m_content && !m_isWaiting && QCoreApplication::instance()) {
            m_isWaiting = true;
            QMetaObject::invokeMethod(QCoreApplication::instance(), [this] { wait(rest); });
        }
        return m_content;
    }

private:
    using Clock = std::chrono::steady_clock;
    static constexpr std::chrono::seconds rest{60};

    void wait(std::chrono::milliseconds time)
    {
        QTimer::singleShot(time, Qt::VeryCoarseTimer, QCoreApplication::instance(), [this] { letGoAfterRest(); });
    }

    void letGoAfterRest()
    {
        std::shared_ptr<const Content> unused; // goes when the lock is open again
        const std::lock_guard lock(m_mutex);
        const auto left = std::chrono::ceil<std::chrono::milliseconds>(m_lastUse + rest - Clock::now());
        if (left > std::chrono::milliseconds::zero())
            return wait(left);
        unused = std::move(m_content);
        m_isWaiting = false;
        giveBackSpareMemory();
    }

    std::mutex m_mutex;
    std::shared_ptr<const Content> m_content;
    Clock::time_point m_lastUse;
    bool m_isWaiting = false;
};

}
