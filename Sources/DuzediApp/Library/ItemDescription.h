#pragma once

#include "Exports/ExportKind.h"

#include <QStringList>

#include <functional>

class QPoint;
class QWidget;

namespace duzedi {

struct VisualMemoryItem;

/// "#invoice #office"
[[nodiscard]] QString tagsLine(const QStringList &tags);
/// What a tooltip says of an item, with as much of its text as asked for. As markup in which nothing of the item's own
/// texts is taken for some.
[[nodiscard]] QString itemToolTip(const VisualMemoryItem &item, int shownCharacters);

/// Whether the editor can open it.
[[nodiscard]] bool canBeAnnotated(ExportKind kind);

struct ItemMenuActions {
    std::function<void(const VisualMemoryItem &)> annotate; // may be missing
    std::function<void(const VisualMemoryItem &)> remove;
};
/// The menu of a right click. It acts on the item that it was opened on, whatever is shown there by then.
void popUpItemMenu(const VisualMemoryItem &item, const ItemMenuActions &actions, QPoint position, QWidget &window);

}
