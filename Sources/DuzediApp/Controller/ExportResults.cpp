#include "Controller/ExportResults.h"

#include "Controller/FlowHost.h"
#include "Controller/ThumbnailCards.h"
#include "Exports/ExportService.h"
#include "Preferences/AppPreferences.h"
#include "Shell/Log/RuntimeLogger.h"
#include "Shell/Texts/LocalizationStore.h"

#include <QDesktopServices>
#include <QFileInfo>
#include <QMessageBox>
#include <QPushButton>

namespace duzedi {

using namespace std::chrono_literals;

ExportResults::ExportResults(FlowHost &host, ExportRecords &records, ThumbnailCards &cards, ExportService &exports)
    : m_host(host)
    , m_records(records)
    , m_cards(cards)
    , m_exports(exports)
{
}

ExportResults::~ExportResults()
{
    delete m_alert;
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
    } else {
        showExportAlert(result);
    }
    m_host.activities().rest(AppViewState::exportSuccess);
}

void ExportResults::persistCopy(const QImage &image, const VisualMemorySource &source)
{
    m_copies.persist(image, m_host.preferences().exportDirectoryPath(), [this, source](const auto &file) {
        if (file)
            m_records.recordVisualMemory({*file, ExportKind::screenshot, source}, true);
        else
            RuntimeLogger::log(QStringLiteral("screenshot copy auto-save failed error=") + file.error().text());
    });
}

void ExportResults::tearDown()
{
    if (!m_copies.flush(5s))
        RuntimeLogger::log(QStringLiteral("screenshot copy persistence flush timed out"));
    delete m_alert;
}

void ExportResults::showExportAlert(const FinishedExport &result)
{
    delete m_alert;
    const QUrl url = result.file.url;
    m_alert = new QMessageBox(QMessageBox::Information, text(L10nKey::alertExportSuccessTitle),
                              QFileInfo(url.toLocalFile()).fileName());
    m_alert->setAttribute(Qt::WA_DeleteOnClose);
    m_alert->setModal(false);
    m_alert->setTextFormat(Qt::PlainText);
    const auto add = [this](L10nKey title, QMessageBox::ButtonRole role, std::function<void()> action) {
        QObject::connect(m_alert->addButton(text(title), role), &QPushButton::clicked, m_alert, std::move(action));
    };
    add(L10nKey::alertOpenFile, QMessageBox::AcceptRole, [url] { QDesktopServices::openUrl(url); });
    add(L10nKey::alertCopy, QMessageBox::ActionRole, [this, url] { m_exports.copyFileToPasteboard(url); });
    add(L10nKey::alertDelete, QMessageBox::DestructiveRole, [this, url] { m_records.deleteFile(url); });
    add(L10nKey::alertClose, QMessageBox::RejectRole, [] {});
    m_alert->show();
}

}
