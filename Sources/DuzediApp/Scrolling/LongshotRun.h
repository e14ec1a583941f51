#pragma once

#include "Scrolling/LongshotAutoScroller.h"
#include "Scrolling/LongshotPage.h"
#include "Scrolling/LongshotPreview.h"
#include "Scrolling/LongshotSession.h"
#include "Scrolling/RegionWatch.h"

#include <atomic>
#include <chrono>
#include <functional>

namespace duzedi {

/// The work of one scrolling capture, from its first frame to its last, on a thread of its own.
class LongshotRun {
public:
    /// Set by other threads.
    struct Controls {
        std::atomic<bool> isAutomatic = false; // also cleared by the run, which tells of it by a status
        std::atomic<bool> isStopped = false;
    };
    /// Called on the run's thread.
    struct Reports {
        std::function<void(LongshotStatus)> status;
        std::function<void(const LongshotPreviewSnapshot &)> preview;
    };

    LongshotRun(XConnection &x, LongshotSession session, Controls &controls, Reports reports);
    [[nodiscard]] LongshotResult run();

private:
    using Clock = std::chrono::steady_clock;

    [[nodiscard]] bool takeFirstFrame();
    void scrollOn();
    void followHand();
    [[nodiscard]] bool waitForRest();
    [[nodiscard]] Clock::duration timeToAnswer(bool hasChanged) const;
    void add(bool isStep, bool isAtRest = true);
    void stayStill();
    void goOnByHand(LongshotStatus reason);
    void showPreview();
    void setStatus(LongshotStatus status);
    [[nodiscard]] bool hasReachedLimit() const;

    LongshotSession m_session;
    Controls &m_controls;
    Reports m_reports;
    LongshotAutoScroller m_scroller;
    RegionWatch m_watch;
    std::shared_ptr<LongshotPage> m_page = std::make_shared<LongshotPage>();
    LongshotPreview m_preview;
    Clock::time_point m_begin = Clock::now();
    Clock::time_point m_lastFit = m_begin;
    std::optional<LongshotStatus> m_status;
    bool m_wasAutomatic = false;
    bool m_hasMoved = false; // since automatic scrolling began
    int m_unmatched = 0; // frames in a row
    int m_still = 0;
    std::optional<Clock::time_point> m_movedByHand; // and not known to rest since then
    Clock::time_point m_turned = m_begin;
    Clock::time_point m_answered = m_begin; // the first change after that
    Clock::duration m_slowestAnswer{};
    bool m_hasEnded = false;
    bool m_isOutOfMemory = false;
};

}
