#pragma once

#include "Context/AccessibilitySnapshot.h"
#include "Context/KnowledgePackageMetadata.h"
#include "Storage/FileError.h"

namespace duzedi {

/// All that is known of a context capture.
struct KnowledgePackageContent {
    QByteArray png;
    SuperScreenshotCapture capture;
    SuperScreenshotSource source;
    std::optional<BrowserCaptureMetadata> browser;
    QString ocrText;
    AccessibilitySnapshotText accessibility;
};

struct KnowledgePackageResult {
    QString packageDirectory;
    QString screenshotPath;
    QString contextText;
    KnowledgePackageMetadata metadata;
};

/// Writes context captures as folders of the library: the picture, a document and a description for programs. The
/// latter comes last, so a folder that has it is complete.
class KnowledgePackageWriter {
public:
    explicit KnowledgePackageWriter(QString rootDirectory);

    /// Takes its time, and may run on several threads at once: each capture gets a folder of its own.
    [[nodiscard]] tl::expected<KnowledgePackageResult, FileError> writePackage(const KnowledgePackageContent &content,
                                                                               Date now) const;

private:
    [[nodiscard]] tl::expected<QString, FileError> createFolder(const QString &title, Date now) const;

    QString m_rootDirectory;
};

}
