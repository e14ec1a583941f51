#pragma once

#include <cstdint>
#include <optional>

namespace duzedi {

/// Its number, from 0; none without a window manager that tells. Safe on any thread.
[[nodiscard]] std::optional<std::uint32_t> currentWorkspace();

}
