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
    void add(bool isStep);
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
    bool m_hasEnded = false;
    bool m_isOutOfMemory = false;
};

}
