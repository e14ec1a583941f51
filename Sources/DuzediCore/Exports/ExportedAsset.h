#pragma once

#include "Exports/ExportKind.h"
#include "Values/Date.h"

#include <QUrl>

#include <cstdint>
#include <optional>

namespace duzedi {

/// A finished export.
struct ExportedAsset {
    QUrl url;
    ExportKind kind = ExportKind::screenshot;
    Date createdAt;
    std::optional<std::int64_t> byteCount;

    [[nodiscard]] QString id() const { return url.path(); }

    bool operator==(const ExportedAsset &) const = default;
};

}
