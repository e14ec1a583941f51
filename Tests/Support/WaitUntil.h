#pragma once

#include <chrono>
#include <functional>

namespace duzedi::testing {

/// Handles this program's events until `condition` holds; false when it doesn't within the limit.
/// The limit costs nothing while all is well, and a busy machine needs it.
[[nodiscard]] bool waitUntil(const std::function<bool()> &condition,
                             std::chrono::milliseconds limit = std::chrono::seconds(30));

}
