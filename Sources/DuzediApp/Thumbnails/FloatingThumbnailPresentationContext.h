#pragma once

#include "Geometry/Rect.h"

#include <cstdint>
#include <optional>

namespace duzedi {

/// Where a capture was made, so that its card appears on the same screen.
struct FloatingThumbnailPresentationContext {
    std::optional<std::uint32_t> displayID;
    std::optional<Rect> captureFrame; // in the global space

    bool operator==(const FloatingThumbnailPresentationContext &) const = default;
};

}
