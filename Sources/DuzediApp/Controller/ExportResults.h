#pragma once

#include "Controller/ExportRecords.h"
#include "Thumbnails/FloatingThumbnailPresentationContext.h"

#include <QImage>
#include <QObject>

namespace duzedi {

class ThumbnailCards;

/// A capture that has its file in the export folder.
struct FinishedExport {
    ExportRecords::Entry file;
    FloatingThumbnailPresentationContext context;
    QImage image; // when it is at hand
    bool isKeptInLibrary = false; // whatever the preferences say
};

/// Where the results of all captures arrive: they are remembered, and shown to the user.
class ExportResults : public QObject {
public:
    ExportResults(FlowHost &host, ExportRecords &records, ThumbnailCards &cards);

    void succeed(const FinishedExport &result);

    /// A picture that the user has on the clipboard: into a file and the library, without a word. `done` gets the file,
    /// or nothing when the disk didn't take it.
    void persistCopy(const QImage &image, const VisualMemorySource &source,
                     std::function<void(const std::optional<QUrl> &)> done);

private:
    FlowHost &m_host;
    ExportRecords &m_records;
    ThumbnailCards &m_cards;
};

}
