#pragma once

#include <cstddef>
#include <functional>

namespace duzedi {

/// Does `work` for each index from 0 to `count` on up to four threads, which give way to everything that the user sees.
/// False as soon as one of them returned it; the rest is left out then.
[[nodiscard]] bool doInParallel(std::size_t count, const std::function<bool(std::size_t)> &work);

}
