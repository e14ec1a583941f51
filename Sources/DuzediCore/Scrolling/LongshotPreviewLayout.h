#pragma once

#include "Geometry/Rect.h"

#include <optional>

namespace duzedi::LongshotPreviewLayout {

/// Where the preview stands beside a selection, clear of it and of the control bar; nowhere when there is no room.
[[nodiscard]] std::optional<Rect> frame(const Rect &selection, const Rect &bounds, Size contentSize,
                                        const Rect &avoiding);

}
