#pragma once

#include <QTimer>
#include <QUuid>

#include <chrono>
#include <functional>
#include <optional>
#include <vector>

namespace duzedi {

/// How long each card stays in sight.
class DismissTimes {
public:
    using Clock = std::function<std::chrono::milliseconds()>; // since any moment

    /// `onDue` is called when `takeDue` may have something to tell.
    DismissTimes(Clock clock, std::function<void()> onDue);

    // Both let the time of all cards start anew.
    /// Cards stay for good when it is 0.
    void setDelay(std::chrono::milliseconds delay);
    void setPaused(bool isPaused);

    void start(const QUuid &card);
    void remove(const QUuid &card);
    void restartAll();

    /// The cards whose time is over, each once, until their time starts anew.
    [[nodiscard]] std::vector<QUuid> takeDue();

private:
    struct Entry {
        QUuid card;
        std::optional<std::chrono::milliseconds> endsAt;
    };

    [[nodiscard]] std::optional<std::chrono::milliseconds> endFromNow() const;
    void scheduleTimer();

    Clock m_clock;
    QTimer m_timer;
    std::vector<Entry> m_entries; // oldest first
    std::chrono::milliseconds m_delay{10'000};
    bool m_isPaused = false;
};

}
