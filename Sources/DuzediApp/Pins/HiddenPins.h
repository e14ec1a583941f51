#pragma once

#include "Geometry/Rect.h"

#include <memory>

namespace duzedi {

/// Pins that lie on the region are out of sight while somebody holds this. Global points.
[[nodiscard]] std::shared_ptr<const void> hidePinsOn(const Rect &region);

}
