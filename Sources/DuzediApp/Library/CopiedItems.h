#pragma once

#include "Memory/VisualMemoryItem.h"
#include "Storage/FileError.h"

#include <tl/expected.hpp>

namespace duzedi {

/// A new entry of the library whose file lies ready beside its place, until both get there together.
struct StagedItem {
    VisualMemoryItem item;
    QString file;
};

/// Copied things get files of their own in the library, named after their content: the same text or picture is always
/// the same entry. These take their time.
[[nodiscard]] tl::expected<StagedItem, FileError> stageCopiedText(const QString &text, const VisualMemorySource &source,
                                                                  const QString &rootDirectory);
/// `file` is a picture file of any kind; a PNG is kept as it is, everything else becomes one.
[[nodiscard]] tl::expected<StagedItem, FileError>
stageCopiedImage(const QByteArray &file, const VisualMemorySource &source, const QString &rootDirectory);

/// Clears away the files of those that never got to their place, since the program was killed.
void removeUnplacedItems(const QString &rootDirectory);

}
