#pragma once

#include "Screen/ScreenGrabber.h"
#include "Screen/SharedPixels.h"

namespace duzedi {

/// Takes picture after picture of one region, as fast as the server gives them and without a word in the log.
/// Windows marked by `ScreenGrabber::neverCapture` are in none of them. Belongs to the thread that made it.
class FrameGrabber {
public:
    /// `spares`: how many pictures may be alive at once without new memory for each.
    /// `onlyColors`: saves time where nobody reads the fourth byte of the pixels, which is anything then.
    explicit FrameGrabber(const QRect &region, std::size_t spares = 1, bool onlyColors = false);

    /// The region in pixels of the root window.
    [[nodiscard]] const QRect &region() const { return m_region; }
    /// RGB32 pixels of a part of the region, in pixels of the root window too.
    [[nodiscard]] tl::expected<QImage, GrabError> grab(const QRect &part);
    [[nodiscard]] tl::expected<QImage, GrabError> grab() { return grab(m_region); }

private:
    QRect m_region;
    bool m_onlyColors;
    XConnection *m_x;
    std::shared_ptr<SharedPixels> m_pixels; // null without an X server
};

}
