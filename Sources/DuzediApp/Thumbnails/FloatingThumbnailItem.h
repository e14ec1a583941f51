#pragma once

#include "Exports/ExportKind.h"
#include "Geometry/Rect.h"
#include "Memory/VisualMemoryItem.h"
#include "Values/Date.h"

#include <QImage>
#include <QUrl>
#include <QUuid>

#include <cstdint>
#include <optional>

namespace duzedi {

/// `temporary`: the file lies in the `FloatingThumbnailFileStore` and is the only copy of the result.
enum class FloatingThumbnailOwnership { temporary, exported };

/// What a floating card stands for.
struct FloatingThumbnailItem {
    QUuid id = QUuid::createUuid();
    QUrl url;
    QImage image; // when it is at hand; the card else reads the file
    ExportKind kind = ExportKind::screenshot;
    FloatingThumbnailOwnership ownership = FloatingThumbnailOwnership::exported;
    std::optional<std::uint32_t> displayID;
    std::optional<Rect> captureFrame; // in the global space
    VisualMemorySource source;
    Date createdAt = Date::now();
};

}
