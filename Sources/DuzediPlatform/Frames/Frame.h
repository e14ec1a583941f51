#pragma once

#include <QImage>
#include <QPoint>

#include <chrono>

namespace duzedi {

/// What has changed in a part of a region of the screen since the frame before it. The first one is the whole region.
struct Frame {
    /// RGB32. Its pixels lie in memory that the next frames use again: `copy()` what must live longer than the call
    /// that hands it over.
    QImage picture;
    QPoint corner; // of the picture in the region; even numbers
    std::chrono::steady_clock::time_point time; // when it was on the screen
    bool isLast = true; // else another part follows that changed in the same moment
};

}
