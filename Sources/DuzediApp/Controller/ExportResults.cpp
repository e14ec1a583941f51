#include "Controller/ExportResults.h"

#include "Controller/FlowHost.h"
#include "Controller/ThumbnailCards.h"
#include "Imaging/PictureFile.h"
#include "Preferences/AppPreferences.h"
#include "Shell/Log/RuntimeLogger.h"
#include "Threads/Background.h"

namespace duzedi {

ExportResults::ExportResults(FlowHost &host, ExportRecords &records, ThumbnailCards &cards)
    : m_host(host)
    , m_records(records)
    , m_cards(cards)
{
}

void ExportResults::succeed(const FinishedExport &result)
{
    m_records.recordExport(result.file, result.isKeptInLibrary);
    if (m_host.preferences().showsFloatingThumbnailAfterScreenshotExport) {
        m_cards.show({.url = result.file.url,
                      .image = result.image,
                      .kind = result.file.kind,
                      .displayID = result.context.displayID,
                      .captureFrame = result.context.captureFrame,
                      .source = result.file.source});
    }
    m_host.activities().rest(AppViewState::exportSuccess);
}

void ExportResults::persistCopy(const QImage &image, const VisualMemorySource &source,
                                std::function<void(const std::optional<QUrl> &)> done)
{
    const auto write = [image, folder = m_host.preferences().exportDirectoryPath()] {
        return savePicture(image, ExportKind::screenshot, folder, Date::now());
    };
    inBackground(this, write, [this, source, done = std::move(done)](const tl::expected<QUrl, FileError> &file) {
        if (file)
            m_records.recordVisualMemory({*file, ExportKind::screenshot, source}, true);
        else
            RuntimeLogger::log(QStringLiteral("screenshot copy auto-save failed error=") + file.error().text());
        done(file ? std::optional(*file) : std::nullopt);
    });
}

}
