#pragma once

#include "Capture/CapturedWindowInfo.h"
#include "Context/KnowledgePackageWriter.h"

#include <QImage>

namespace duzedi {

/// A picture of a window, before anything is known of what it shows.
struct ContextScreenshot {
    QImage image;
    double scale = 1; // of its screen
    SuperScreenshotCapture capture;
    std::optional<CapturedWindowInfo> window; // that it shows
    QRect windowPixels; // in the root window
    std::optional<CapturedWindowInfo> front; // of the program in use, where the picture shows no window
};

/// Finds out what the picture shows: by reading its text, and by asking the window's program. Takes up to some seconds,
/// so it isn't for the main thread.
[[nodiscard]] KnowledgePackageContent gatherContext(const ContextScreenshot &screenshot);

}
