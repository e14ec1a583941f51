#pragma once

#include <QRect>

#include <cstdint>
#include <optional>

namespace duzedi {

/// How a selection was chosen: as a window, or as a region of the screen.
struct SelectionCaptureSource {
    std::optional<std::int64_t> windowID; // none for a region
    QRect inFullView; // pixels of the X root window where the frozen screen shows all of the window, else empty

    [[nodiscard]] bool isWindow() const { return windowID.has_value(); }
    bool operator==(const SelectionCaptureSource &) const = default;
};

}
