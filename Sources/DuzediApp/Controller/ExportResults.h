#pragma once

#include "Controller/ExportRecords.h"
#include "Exports/ScreenshotCopyPersistenceCoordinator.h"
#include "Thumbnails/FloatingThumbnailPresentationContext.h"

#include <QImage>
#include <QPointer>

class QMessageBox;

namespace duzedi {

class ExportService;
class ThumbnailCards;

/// A capture that has its file in the export folder.
struct FinishedExport {
    ExportRecords::Entry file;
    FloatingThumbnailPresentationContext context;
    QImage image; // when it is at hand
    bool isKeptInLibrary = false; // whatever the preferences say
};

/// Where the results of all captures arrive: they are remembered, and shown to the user.
class ExportResults {
public:
    ExportResults(FlowHost &host, ExportRecords &records, ThumbnailCards &cards, ExportService &exports);
    ~ExportResults();

    void succeed(const FinishedExport &result);

    /// A picture that the user has on the clipboard: into a file and the library, without a word.
    void persistCopy(const QImage &image, const VisualMemorySource &source);
    void tearDown();

private:
    void showExportAlert(const FinishedExport &result);

    FlowHost &m_host;
    ExportRecords &m_records;
    ThumbnailCards &m_cards;
    ExportService &m_exports;
    ScreenshotCopyPersistenceCoordinator m_copies;
    QPointer<QMessageBox> m_alert;
};

}
