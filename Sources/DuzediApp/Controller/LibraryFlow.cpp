#include "Controller/LibraryFlow.h"

#include "Clipboard/Clipboard.h"
#include "Controller/ExportRecords.h"
#include "Controller/FlowHost.h"
#include "Controller/ScreenshotEditing.h"
#include "Desktop/FileManager.h"
#include "Exports/FileQuickLookPreviewer.h"
#include "Exports/ObsidianExportService.h"
#include "Library/VisualMemoryLibrary.h"
#include "LibraryWindow/LibraryWindow.h"
#include "Memory/CopiedText.h"
#include "Memory/SensitiveText.h"
#include "Preferences/AppPreferences.h"
#include "Shell/Log/RuntimeLogger.h"
#include "Shell/Texts/LocalizationStore.h"
#include "Threads/Background.h"

#include <QDesktopServices>
#include <QElapsedTimer>
#include <QTimer>

#include <chrono>

namespace duzedi {

using namespace std::chrono_literals;

LibraryFlow::LibraryFlow(FlowHost &host, const Services &services)
    : m_host(host)
    , m_services(services)
    , m_monitor(services.clipboard, clipboardHandlers())
{
    connect(&services.library, &VisualMemoryLibrary::itemsChanged, this, [this] {
        if (m_window)
            m_window->refreshItems();
    });
}

LibraryFlow::~LibraryFlow() = default;

void LibraryFlow::openVisualLibrary()
{
    QElapsedTimer time;
    time.start();
    RuntimeLogger::log(QStringLiteral("openVisualLibrary items=%1").arg(m_services.library.items().size()));
    if (!m_window)
        m_window = std::make_unique<VisualMemoryLibraryWindow>(windowHost());
    m_window->present();
    RuntimeLogger::log(QStringLiteral("openVisualLibrary presented elapsedMs=%1").arg(time.elapsed()));
    QTimer::singleShot(250ms, &m_services.library, &VisualMemoryLibrary::tidyUp); // when the window is there
}

void LibraryFlow::tearDown()
{
    m_window.reset();
}

ClipboardVisualMemoryMonitor::Handlers LibraryFlow::clipboardHandlers()
{
    return {
        .wantedKinds =
            [this] {
                const AppPreferences &preferences = m_host.preferences();
                ClipboardKinds kinds;
                kinds.setFlag(ClipboardKind::text, preferences.saveClipboardTextToVisualMemory);
                kinds.setFlag(ClipboardKind::image, preferences.saveClipboardImageToVisualMemory);
                return kinds;
            },
        .onTextCopied = [this](const QString &text,
                               const VisualMemorySource &source) { m_services.library.recordCopiedText(text, source); },
        .onImageCopied =
            [this](const QByteArray &file, const VisualMemorySource &source) {
                m_services.library.recordCopiedImage(file, source);
            }};
}

LibraryHost LibraryFlow::windowHost()
{
    VisualMemoryLibrary &library = m_services.library;
    LibraryHost host;
    host.items = [&library] { return library.items(); };
    host.open = [this](const VisualMemoryItem &item) { open(item); };
    host.preview = [this](const VisualMemoryItem &item) { m_services.previewer.preview(item.url); };
    host.annotate = [this](const VisualMemoryItem &item) { m_services.editing.annotate(item); };
    host.copyText = [this](const VisualMemoryItem &item) { copyText(item); };
    host.exportToNotes = [this](const VisualMemoryItem &item) { exportToNotes(item); };
    host.remove = [this](const VisualMemoryItem &item) { m_services.records.deleteFile(item.url); };
    host.toggleFavorite = [&library](const QString &id) { library.toggleFavorite(id); };
    host.togglePinned = [&library](const QString &id) { library.togglePinned(id); };
    host.addManualTag = [&library](const QString &id, const QString &tag) { library.addManualTag(id, tag); };
    host.removeManualTag = [&library](const QString &id, const QString &tag) { library.removeManualTag(id, tag); };
    host.removeAutoTag = [&library](const QString &id, const QString &tag) { library.removeAutoTag(id, tag); };
    host.openDefaultDirectory = [this] {
        revealInFileManager(QUrl::fromLocalFile(m_host.preferences().exportDirectoryPath()));
    };
    return host;
}

void LibraryFlow::open(const VisualMemoryItem &item)
{
    if (isVideo(item.kind))
        m_services.previewer.preview(item.url);
    else
        QDesktopServices::openUrl(item.url);
}

void LibraryFlow::copyText(const VisualMemoryItem &item)
{
    const auto text = [item] {
        if (const QString context = item.contextText.trimmed(); item.kind == ExportKind::zivudev && !context.isEmpty())
            return context;
        return item.kind == ExportKind::clipboardText && item.ocrText.isEmpty() ? item.summary
                                                                                : CopiedText::whole(item);
    };
    inBackground(this, text, [this](const QString &copied) { m_services.clipboard.copyText(copied); });
}

void LibraryFlow::exportToNotes(const VisualMemoryItem &item)
{
    QString folder = m_host.preferences().obsidianExportDirectory.value_or(QString());
    if (folder.isEmpty()) {
        const auto chosen = ObsidianExportService().chooseDirectory(m_window.get());
        if (!chosen)
            return;
        folder = chosen->toLocalFile();
        m_host.updatePreferences([&](AppPreferences &preferences) { preferences.obsidianExportDirectory = folder; });
    }
    const auto write = [item, folder] {
        VisualMemoryItem whole = item;
        whole.ocrText = CopiedText::whole(item);
        return ObsidianExportService().exportItem(whole, folder);
    };
    inBackground(this, write, [this](const tl::expected<QUrl, FileError> &note) {
        if (note) {
            QDesktopServices::openUrl(*note);
            return;
        }
        RuntimeLogger::log(QStringLiteral("note export failed error=") + note.error().text());
        m_host.showError(text(L10nKey::alertObsidianExportFailed));
    });
}

}
