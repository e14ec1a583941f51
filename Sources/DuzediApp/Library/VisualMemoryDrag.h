#pragma once

#include <QString>
#include <QUrl>

#include <variant>

class QMimeData;
class QPixmap;
class QWidget;

namespace duzedi {

struct VisualMemoryItem;

/// What an item is to other programs, when it is dragged to them or copied: a text or a file.
using VisualMemoryDragPayload = std::variant<QString, QUrl>;

namespace VisualMemoryDragPayloadPolicy {

[[nodiscard]] VisualMemoryDragPayload payload(const VisualMemoryItem &item);

}

/// Drags an item to another program, and returns when it was dropped or given up. Meanwhile the window that it comes
/// from can't be seen and lets the pointer through; it is back a moment later, where it was. The window must outlive
/// the drag, its widgets needn't.
void dragOut(const VisualMemoryItem &item, const QPixmap &picture, QWidget &window);

}
