#pragma once

#include "Recording/LongshotConfig.h"
#include "Scrolling/LongshotComposer.h"

#include <QImage>
#include <QRegion>

#include <memory>

namespace duzedi {

/// One scrolling capture.
struct LongshotSession {
    QRect region; // pixels of the root window
    QRegion panels; // of this program, where nothing is scrolled
    LongshotConfig config;
    int previewWidth = 220; // pixels
    int previewHeight = 320;
};

/// What the capture waits for.
enum class LongshotStatus {
    scrolling,
    byHand, // for the user's own scrolling
    pointerAway, // for the pointer, which left the region, or for a key that is held down
    nothingScrolls, // by hand, since the wheel moved nothing
    lost, // by hand, since the frames no longer join
};

struct LongshotPreviewSnapshot {
    QImage image;
    int frameCount = 0;
    int pixelHeight = 0; // of the whole picture
};

/// What it made.
struct LongshotResult {
    std::shared_ptr<const LongshotComposer> picture; // null when there was no frame at all
    bool isCutShort = false; // a limit ended it: the page goes on
};

/// Shares the memory of the picture, which may be large.
[[nodiscard]] QImage imageOf(const std::shared_ptr<const LongshotComposer> &picture);

}
