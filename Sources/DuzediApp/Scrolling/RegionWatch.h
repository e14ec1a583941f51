#pragma once

#include "Frames/FrameGrabber.h"
#include "Frames/ScreenChanges.h"
#include "Scrolling/LongshotSample.h"

namespace duzedi {

[[nodiscard]] PixelRows rowsOf(const QImage &picture);

/// How a region looks now, and whether that is another look than before. Belongs to one thread.
class RegionWatch {
public:
    explicit RegionWatch(const QRect &region);

    enum class News { none, changed, failed };
    [[nodiscard]] News look();

    [[nodiscard]] PixelRows picture() const { return rowsOf(m_picture); }
    [[nodiscard]] const LongshotSample &sample() const { return m_sample; }

private:
    ScreenChanges m_changes;
    FrameGrabber m_grabber;
    QImage m_picture;
    LongshotSample m_sample;
};

}
