#pragma once

#include "Background/BackgroundComposition.h"
#include "Memory/VisualMemoryItem.h"
#include "Recording/GIFAnnotationTimeline.h"
#include "Recording/GIFTrimSegment.h"

namespace duzedi {

/// A recording that has ended, or was cut off, and is no GIF yet. Its pictures lie beside it.
struct GIFRecordingDraft {
    std::int64_t fps = 15; // as the recording asked for
    double recordingDuration = 0; // seconds; 0 while it runs
    bool autoCopy = false;
    std::optional<GIFAnnotationExportPlan> annotationExportPlan;
    bool hasLostAnnotations = false; // what was to be hidden may be seen

    // What the library and the card will say of the GIF
    VisualMemorySource source;
    std::optional<std::uint32_t> displayID;
    std::optional<Rect> captureFrame;
};

/// What the user wants of it.
struct GIFPostProcessingOptions {
    std::vector<GIFTrimSegment> segments; // to keep; none keeps everything
    std::optional<BackgroundComposition> backgroundComposition;
};

}
