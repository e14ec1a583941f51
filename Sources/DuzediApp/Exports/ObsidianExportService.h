#pragma once

#include "Storage/FileError.h"

#include <QUrl>

#include <tl/expected.hpp>

#include <optional>

class QWidget;

namespace duzedi {

struct VisualMemoryItem;

/// Writes items of the library as Markdown notes into a folder of notes.
class ObsidianExportService {
public:
    /// Asks the user for the folder; nothing when they cancel.
    [[nodiscard]] std::optional<QUrl> chooseDirectory(QWidget *parent = nullptr) const;

    /// Puts a copy of the item's picture or video under "Ruzidizo Assets" there, and answers the note. Replaces no
    /// file. From any thread: a video can take a while.
    [[nodiscard]] tl::expected<QUrl, FileError> exportItem(const VisualMemoryItem &item,
                                                           const QString &preferredDirectory) const;
};

}
