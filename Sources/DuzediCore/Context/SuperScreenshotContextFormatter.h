#pragma once

#include "Context/KnowledgePackageMetadata.h"

/// Writes the document that tells later what a picture showed.
namespace duzedi::SuperScreenshotContextFormatter {

struct Subject {
    QString title;
    std::optional<QUrl> sourceURL;
    std::optional<BrowserCaptureMetadata> browser;
    QString ocrText; // recognised in the picture
    QString accessibilityText; // told by the program itself
};

/// Markdown: the title, the source, what reads like content, labels, and what only the picture told.
[[nodiscard]] QString format(const Subject &subject);

}
