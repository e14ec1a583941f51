#pragma once

#include "Frames/FrameStream.h"
#include "Geometry/Rect.h"

#include <QObject>

namespace duzedi {

/// The pixels of the root window that a recording of a region shows: those on its own screen.
[[nodiscard]] QRect recordedPixels(const Rect &region);

/// The frames of a recording. A screen that changes its mode fails once; only when they fail again has it gone.
class RegionStream : public QObject {
    Q_OBJECT

public:
    /// `receiver` is called on a thread of the stream.
    RegionStream(const FrameRequest &request, std::function<void(const Frame &)> receiver);

    void begin();
    [[nodiscard]] bool isRunning() const { return m_stream != nullptr; }
    /// No more frames are taken once what comes back is gone. That waits for the receiver.
    std::shared_ptr<FrameStream> end() { return std::move(m_stream); }

Q_SIGNALS:
    void lost();

private:
    void streamFailed();

    FrameRequest m_request;
    std::function<void(const Frame &)> m_receiver;
    std::shared_ptr<FrameStream> m_stream;
    bool m_hasTriedAgain = false;
};

}
