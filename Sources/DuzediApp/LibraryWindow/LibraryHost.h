#pragma once

#include "Memory/VisualMemoryItem.h"

#include <functional>

namespace duzedi {

/// What the library window knows of the program, and what it asks of it. All on the main thread. After a change, call
/// `LibraryWindow::refreshItems`.
struct LibraryHost {
    using ItemAction = std::function<void(const VisualMemoryItem &)>;
    using TagAction = std::function<void(const QString &id, const QString &tag)>;

    std::function<QList<VisualMemoryItem>()> items;

    ItemAction open; // in its usual program
    ItemAction preview;
    ItemAction annotate;
    ItemAction copyText;
    ItemAction exportToNotes;
    ItemAction remove; // with its file
    std::function<void(const QString &id)> toggleFavorite;
    std::function<void(const QString &id)> togglePinned;
    TagAction addManualTag;
    TagAction removeManualTag;
    TagAction removeAutoTag;

    std::function<void()> openDefaultDirectory;
};

}
