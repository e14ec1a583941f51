#pragma once

#include "Scrolling/LongshotRun.h"

#include <QObject>

#include <thread>

namespace duzedi {

/// Captures a region while the page in it is scrolled, by itself or by hand. Main thread; the work is done elsewhere.
class LongshotRecorder : public QObject {
    Q_OBJECT

public:
    explicit LongshotRecorder(LongshotSession session, bool isAutomatic, QObject *parent = nullptr);
    /// Without a result.
    ~LongshotRecorder() override;

    void setAutomatic(bool isAutomatic) { m_controls.isAutomatic = isAutomatic; }
    /// Returns what there is so far, in a moment. There is no signal any more.
    [[nodiscard]] LongshotResult stop();

Q_SIGNALS:
    void statusChanged(duzedi::LongshotStatus status);
    void previewChanged(const duzedi::LongshotPreviewSnapshot &snapshot);
    /// The page has ended, or a limit is reached: time to call `stop`.
    void ended();

private:
    void join();

    LongshotRun::Controls m_controls;
    LongshotResult m_result;
    std::thread m_thread;
};

}
