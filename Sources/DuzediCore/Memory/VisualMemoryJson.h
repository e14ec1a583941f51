#pragma once

#include "Memory/VisualMemoryItem.h"
#include "Storage/JsonFields.h"

namespace duzedi {

constexpr auto jsonFields(const VisualMemorySource *)
{
    using Source = VisualMemorySource;
    return std::tuple{optional("appName", &Source::appName), optional("windowTitle", &Source::windowTitle),
                      optional("url", &Source::url)};
}

constexpr auto jsonFields(const VisualMemoryAnalysis *)
{
    using Analysis = VisualMemoryAnalysis;
    return std::tuple{required("summary", &Analysis::summary), required("tags", &Analysis::tags),
                      required("ocrText", &Analysis::ocrText), optional("thumbnailPath", &Analysis::thumbnailPath)};
}

constexpr auto jsonFields(const VisualMemoryItem *)
{
    using Item = VisualMemoryItem;
    return std::tuple{required("id", &Item::id),
                      required("url", &Item::url),
                      required("kind", &Item::kind),
                      required("createdAt", &Item::createdAt),
                      optional("sourceApp", &Item::sourceApp),
                      optional("sourceWindow", &Item::sourceWindow),
                      optional("sourceURL", &Item::sourceURL),
                      required("summary", &Item::summary),
                      optional("tags", &Item::tags),
                      optional("manualTags", &Item::manualTags),
                      optional("removedAutoTags", &Item::removedAutoTags),
                      optional("ocrText", &Item::ocrText),
                      optional("isFavorite", &Item::isFavorite),
                      optional("isPinned", &Item::isPinned),
                      optional("pinnedAt", &Item::pinnedAt),
                      optional("byteCount", &Item::byteCount),
                      optional("thumbnailPath", &Item::thumbnailPath),
                      optional("expiresAt", &Item::expiresAt),
                      optional("clipboardContentKind", &Item::clipboardContentKind),
                      optional("packagePath", &Item::packagePath),
                      optional("contextText", &Item::contextText),
                      optional("contextKind", &Item::contextKind),
                      optional("browserDeepCaptureStatus", &Item::browserDeepCaptureStatus)};
}

}
