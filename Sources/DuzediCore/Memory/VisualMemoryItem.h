#pragma once

#include "Exports/ExportKind.h"
#include "Memory/RetentionPeriod.h"
#include "Values/Date.h"

#include <QStringList>
#include <QUrl>

#include <cstdint>
#include <optional>

namespace duzedi {

/// Where a capture came from.
struct VisualMemorySource {
    std::optional<QString> appName;
    std::optional<QString> windowTitle;
    std::optional<QUrl> url;

    bool operator==(const VisualMemorySource &) const = default;
};

/// What analysing one file yields.
struct VisualMemoryAnalysis {
    QString summary;
    QStringList tags;
    QString ocrText;
    std::optional<QString> thumbnailPath;

    bool operator==(const VisualMemoryAnalysis &) const = default;
};

/// One entry of the library.
struct VisualMemoryItem {
    QString id; // the path of `url` unless something else is set
    QUrl url;
    ExportKind kind = ExportKind::screenshot;
    Date createdAt;
    std::optional<QString> sourceApp;
    std::optional<QString> sourceWindow;
    std::optional<QUrl> sourceURL;
    QString summary;
    QStringList tags;
    QStringList manualTags;
    QStringList removedAutoTags; // hidden, but still in `tags`
    QString ocrText;
    bool isFavorite = false;
    bool isPinned = false;
    std::optional<Date> pinnedAt;
    std::optional<std::int64_t> byteCount;
    std::optional<QString> thumbnailPath;
    std::optional<Date> expiresAt;
    std::optional<ClipboardContentKind> clipboardContentKind;
    std::optional<QString> packagePath;
    QString contextText;
    std::optional<VisualMemoryContextKind> contextKind;
    std::optional<BrowserDeepCaptureStatus> browserDeepCaptureStatus;

    [[nodiscard]] bool isPermanentlyRetained() const { return isFavorite || isPinned; }
    /// Automatic tags that the user has not removed, as stored.
    [[nodiscard]] QStringList visibleAutoTags() const;
    /// The tags that people see: visible automatic ones, then manual ones, each once.
    [[nodiscard]] QStringList visibleTags() const;

    static QString normalizedTag(const QString &tag);
    static QStringList normalizedUniqueTags(const QStringList &tags);

    bool operator==(const VisualMemoryItem &) const = default;
};

}
