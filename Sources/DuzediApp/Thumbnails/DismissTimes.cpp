#include "Thumbnails/DismissTimes.h"

#include <algorithm>

namespace duzedi {

using namespace std::chrono_literals;

DismissTimes::DismissTimes(Clock clock, std::function<void()> onDue)
    : m_clock(std::move(clock))
{
    m_timer.setSingleShot(true);
    QObject::connect(&m_timer, &QTimer::timeout, &m_timer, std::move(onDue));
}

void DismissTimes::setDelay(std::chrono::milliseconds delay)
{
    m_delay = delay;
    restartAll();
}

void DismissTimes::setPaused(bool isPaused)
{
    m_isPaused = isPaused;
    restartAll();
}

void DismissTimes::start(const QUuid &card)
{
    m_entries.push_back({card, endFromNow()});
    scheduleTimer();
}

void DismissTimes::remove(const QUuid &card)
{
    std::erase_if(m_entries, [&](const Entry &entry) { return entry.card == card; });
}

void DismissTimes::restartAll()
{
    for (Entry &entry : m_entries)
        entry.endsAt = endFromNow();
    scheduleTimer();
}

std::vector<QUuid> DismissTimes::takeDue()
{
    std::vector<QUuid> due;
    for (Entry &entry : m_entries) {
        if (entry.endsAt && *entry.endsAt <= m_clock()) {
            due.push_back(entry.card);
            entry.endsAt.reset();
        }
    }
    scheduleTimer();
    return due;
}

std::optional<std::chrono::milliseconds> DismissTimes::endFromNow() const
{
    return m_delay > 0ms && !m_isPaused ? std::optional(m_clock() + m_delay) : std::nullopt;
}

void DismissTimes::scheduleTimer()
{
    std::optional<std::chrono::milliseconds> next;
    for (const Entry &entry : m_entries) {
        if (entry.endsAt && (!next || *entry.endsAt < *next))
            next = entry.endsAt;
    }
    if (next)
        m_timer.start(std::max(*next - m_clock(), 0ms));
    else
        m_timer.stop();
}

}
