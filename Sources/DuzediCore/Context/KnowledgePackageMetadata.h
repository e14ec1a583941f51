#pragma once

#include "Geometry/Rect.h"
#include "Memory/RetentionPeriod.h"
#include "Storage/JsonFields.h"
#include "Values/Date.h"
#include "Values/TextEnum.h"

#include <QByteArray>
#include <QUrl>

#include <tl/expected.hpp>

#include <cstdint>

namespace duzedi {

DUZEDI_TEXT_ENUM(SuperScreenshotCaptureMode, window, region)

/// How a context capture was taken.
struct SuperScreenshotCapture {
    SuperScreenshotCaptureMode mode = SuperScreenshotCaptureMode::window;
    Rect rect; // global points

    bool operator==(const SuperScreenshotCapture &) const = default;
};

/// The program and the window that it shows.
struct SuperScreenshotSource {
    QString appName;
    std::optional<QString> bundleIdentifier; // of the program in the desktop's list: "org.gnome.Nautilus"
    std::int32_t processIdentifier = 0; // 0: unknown
    std::optional<std::int64_t> windowID;
    std::optional<QString> windowTitle;
    std::optional<QUrl> sourceURL;

    bool operator==(const SuperScreenshotSource &) const = default;
};

/// The page in front, where the program is a browser.
struct BrowserCaptureMetadata {
    std::optional<QUrl> url;
    std::optional<QString> title;
    BrowserDeepCaptureStatus status = BrowserDeepCaptureStatus::metadataUnavailable;

    bool operator==(const BrowserCaptureMetadata &) const = default;
};

/// Names in the package's folder.
struct KnowledgePackageFiles {
    QString screenshot = QStringLiteral("screenshot.png");
    QString contextMarkdown = QStringLiteral("context.md");
    QString metadata = QStringLiteral("metadata.json");

    bool operator==(const KnowledgePackageFiles &) const = default;
};

/// Lengths in characters as people count them.
struct KnowledgePackageTextMetadata {
    std::int64_t ocrLength = 0;
    std::int64_t accessibilityTextLength = 0;
    std::int64_t accessibilityNodeCount = 0;
    bool accessibilityTextWasTruncated = false;

    bool operator==(const KnowledgePackageTextMetadata &) const = default;
};

/// What "metadata.json" says of a context capture.
struct KnowledgePackageMetadata {
    std::int64_t schemaVersion = 1;
    Date createdAt;
    SuperScreenshotCapture capture;
    SuperScreenshotSource source;
    std::optional<BrowserCaptureMetadata> browser;
    KnowledgePackageFiles files;
    KnowledgePackageTextMetadata text;

    bool operator==(const KnowledgePackageMetadata &) const = default;
};

/// The file's whole content, in the form in which other programs know it.
[[nodiscard]] tl::expected<QByteArray, JsonError> metadataJson(const KnowledgePackageMetadata &metadata);

}
