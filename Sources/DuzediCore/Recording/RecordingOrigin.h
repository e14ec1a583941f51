#pragma once

#include "Geometry/Rect.h"
#include "Memory/VisualMemoryItem.h"

namespace duzedi {

/// What a recording shows, for the library and the card.
struct RecordingOrigin {
    VisualMemorySource source;
    std::optional<std::uint32_t> displayID;
    std::optional<Rect> captureFrame;
};

}
