#pragma once

#include "Geometry/Rect.h"

#include <cstdint>
#include <optional>

namespace duzedi {

/// The aids of the region selection.
struct SelectionAssistantPreferences {
    bool showsCrosshair = true;
    bool showsMagnifier = false;
    bool remembersLastSelection = false;
    bool smartSnapEnabled = true;

    bool operator==(const SelectionAssistantPreferences &) const = default;
};

/// A confirmed selection that is offered again.
struct RememberedSelectionArea {
    std::optional<std::uint32_t> screenDisplayID;
    Rect globalRect;

    bool operator==(const RememberedSelectionArea &) const = default;
};

}
