#pragma once

#include <QString>

namespace duzedi {

struct VisualMemoryItem;

/// A copied text lies whole in a file of its own. Its entry in the library holds what can be searched and shown at
/// once: all of it, or the beginning of a long one.
namespace CopiedText {

inline constexpr qsizetype longestEntry = 10'000;

[[nodiscard]] QString beginning(const QString &text);
[[nodiscard]] bool isLong(const VisualMemoryItem &item);
/// Reads the file of a long one. When that can't be read, the beginning is all there is.
[[nodiscard]] QString whole(const VisualMemoryItem &item);

}

}
