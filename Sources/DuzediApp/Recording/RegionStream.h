#pragma once

#include "Frames/FrameStream.h"
#include "Geometry/Rect.h"

#include <QObject>
#include <QTimer>

namespace duzedi {

/// The pixels of the root window that a recording of a region shows: those on its own screen.
[[nodiscard]] QRect recordedPixels(const Rect &region);

/// The frames of a recording. A screen that changes its mode is away for a moment; only when it stays away has it gone.
class RegionStream : public QObject {
    Q_OBJECT

public:
    /// `receiver` is called on a thread of the stream.
    RegionStream(const FrameRequest &request, std::function<void(const Frame &)> receiver);

    void begin();
    [[nodiscard]] bool isRunning() const { return m_stream != nullptr; }
    /// No more frames are taken once what comes back is gone. That waits for the receiver.
    std::shared_ptr<FrameStream> end();

Q_SIGNALS:
    void lost();

private:
    void open();
    void check();
    [[nodiscard]] bool isOnScreen() const;

    FrameRequest m_request;
    std::function<void(const Frame &)> m_receiver;
    std::shared_ptr<FrameStream> m_stream;
    QTimer m_checks;
    bool m_hasFailed = false;
    std::chrono::steady_clock::time_point m_lastSeen;
};

}
