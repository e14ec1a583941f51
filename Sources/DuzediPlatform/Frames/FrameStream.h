#pragma once

#include "Frames/Frame.h"
#include "Screen/ScreenGrabber.h"

#include <functional>
#include <memory>

namespace duzedi {

struct FrameRequest {
    QRect region; // pixels of the root window
    double rate = 30; // at most so many frames a second, and none while nothing changes
    bool showsPointer = false; // drawn into the pictures
    bool onlyColors = false; // the fourth byte of the pixels may be anything, which saves time
    std::size_t queueLimit = 16; // frames that may wait for the receiver; what changes meanwhile comes with a later one
};

/// Delivers what happens in a region of the screen, one frame after the other, from the constructor on.
/// To pause, delete it; a new one begins with a whole picture again.
class FrameStream {
public:
    /// Both are called on a thread of the stream, and must not delete it. A failure comes after the last frame, once:
    /// the screen has gone, or the region is no longer on it.
    struct Receiver {
        std::function<void(const Frame &)> frame;
        std::function<void(GrabError)> failed;
    };

    FrameStream(const FrameRequest &request, Receiver receiver);
    /// Returns when all frames that were taken by now have been delivered.
    ~FrameStream();
    FrameStream(const FrameStream &) = delete;
    FrameStream &operator=(const FrameStream &) = delete;

private:
    class Work;
    std::unique_ptr<Work> m_work;
};

}
