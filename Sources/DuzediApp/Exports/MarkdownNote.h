#pragma once

#include <QString>

namespace duzedi {

struct VisualMemoryItem;

/// The text of a note about an item of the library: front matter, its picture, its texts. Nothing in the item's own
/// texts, which come from windows and pages, can act as markup. `asset` is the picture's path from the note's folder;
/// empty when there is none.
[[nodiscard]] QString markdownNote(const VisualMemoryItem &item, const QString &asset);

/// A file name without ending that every file system takes, made from the item's summary.
[[nodiscard]] QString markdownNoteName(const VisualMemoryItem &item);

}
