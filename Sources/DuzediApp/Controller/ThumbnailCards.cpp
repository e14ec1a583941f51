#include "Controller/ThumbnailCards.h"

#include "Clipboard/Clipboard.h"
#include "Controller/ExportRecords.h"
#include "Controller/FlowHost.h"
#include "Desktop/FileManager.h"
#include "Imaging/PictureFile.h"
#include "Preferences/AppPreferences.h"
#include "Shell/Log/RuntimeLogger.h"
#include "Shell/Texts/LocalizationStore.h"
#include "Storage/UnfinishedFile.h"
#include "Threads/Background.h"
#include "Thumbnails/FloatingThumbnailVisibility.h"

#include <QDesktopServices>

namespace duzedi {

namespace {

bool isTemporary(const FloatingThumbnailItem &item)
{
    return item.ownership == FloatingThumbnailOwnership::temporary;
}

}

ThumbnailCards::ThumbnailCards(FlowHost &host, ExportRecords &records, Clipboard &clipboard)
    : m_host(host)
    , m_records(records)
    , m_clipboard(clipboard)
{
    m_manager.onAction = [this](FloatingThumbnailAction action, const FloatingThumbnailItem &item) {
        perform(action, item);
    };
    m_records.onFileDeleted = [this](const QUrl &file) { removeCardsOf(file); };
    applyPreferences();
}

ThumbnailCards::~ThumbnailCards() = default;

void ThumbnailCards::keep(const FloatingThumbnailItem &item)
{
    const auto write = [files = m_files, item] { return files.store(item.image, item.createdAt); };
    inBackground(this, write, [this, item](const tl::expected<QUrl, FileError> &file) {
        if (!file) {
            RuntimeLogger::log(QStringLiteral("floating thumbnail store failed error=") + file.error().text());
            m_clipboard.copyImage(item.image);
            m_host.showError(text(L10nKey::errorScreenshotOnlyCopied));
            return;
        }
        FloatingThumbnailItem kept = item;
        kept.url = *file;
        kept.ownership = FloatingThumbnailOwnership::temporary;
        show(kept);
    });
}

void ThumbnailCards::applyPreferences()
{
    const AppPreferences &preferences = m_host.preferences();
    m_manager.setPosition(preferences.floatingThumbnailPosition);
    m_manager.setDismissDelay(preferences.floatingThumbnailDismissDelay);
    updatePresentation();
}

void ThumbnailCards::updatePresentation()
{
    m_manager.setSuppressed(hidesFloatingThumbnails(m_host.state(), m_host.preferences()));
}

void ThumbnailCards::recoverFiles()
{
    const auto recover = [leftBehind = m_files.leftBehind(), files = m_files,
                          exportFolder = m_host.preferences().exportDirectoryPath()] {
        UnfinishedFile::sweep(exportFolder);
        return files.recover(leftBehind, exportFolder);
    };
    inBackground(this, recover, [this](const QList<QUrl> &recovered) {
        for (const QUrl &file : recovered)
            m_records.recordExport({.url = file, .kind = ExportKind::screenshot, .source = {}});
    });
}

void ThumbnailCards::saveTemporaryFile(const QUrl &file, const VisualMemorySource &source)
{
    if (m_files.contains(file))
        save({.url = file, .ownership = FloatingThumbnailOwnership::temporary, .source = source});
}

void ThumbnailCards::tearDown()
{
    for (const FloatingThumbnailItem &item : m_manager.items()) {
        if (isTemporary(item))
            save(item);
    }
    m_manager.dismissAll();
}

void ThumbnailCards::perform(FloatingThumbnailAction action, const FloatingThumbnailItem &item)
{
    using Action = FloatingThumbnailAction;
    switch (action) {
    case Action::copy:
        copy(item);
        break;
    case Action::saveOrReveal:
        if (isTemporary(item))
            save(item);
        else
            revealInFileManager(item.url);
        break;
    case Action::open:
        // Another program must find the file where it saw it.
        if (const auto saved = save(item))
            QDesktopServices::openUrl(saved->url);
        break;
    case Action::reveal:
        revealInFileManager(item.url);
        break;
    case Action::pin:
        withImage(item, onPin);
        break;
    case Action::annotate:
        withImage(item, onAnnotate);
        break;
    case Action::hide: // nobody decided against the picture
        if (save(item))
            remove(item.id);
        break;
    case Action::deleteFile:
        deleteFile(item);
        break;
    case Action::retainedAfterDrag:
        remove(item.id);
        break;
    }
}

void ThumbnailCards::copy(const FloatingThumbnailItem &item)
{
    if (item.kind == ExportKind::screenshot || item.kind == ExportKind::longshot)
        withImage(item, [this](const auto &loaded) { m_clipboard.copyImage(loaded.image); });
    else
        m_clipboard.copyFiles({item.url});
}

void ThumbnailCards::withImage(const FloatingThumbnailItem &item,
                               const std::function<void(const FloatingThumbnailItem &)> &use)
{
    if (!item.image.isNull()) {
        use(item);
        return;
    }
    inBackground(
        this, [path = item.url.toLocalFile()] { return readPicture(path); },
        [this, item, use](const QImage &image) {
            if (image.isNull()) {
                m_host.showError(text(L10nKey::errorVisualMemoryImageLoadFailed));
                return;
            }
            FloatingThumbnailItem loaded = item;
            loaded.image = image;
            use(loaded);
        });
}

std::optional<FloatingThumbnailItem> ThumbnailCards::save(const FloatingThumbnailItem &item)
{
    if (!isTemporary(item))
        return item;
    const auto file = m_files.save(item.url, m_host.preferences().exportDirectoryPath(), item.createdAt);
    if (!file) {
        RuntimeLogger::log(QStringLiteral("floating thumbnail save failed error=") + file.error().text());
        m_host.showError(text(L10nKey::errorEditorEncodeFailed));
        return std::nullopt;
    }
    FloatingThumbnailItem saved = item;
    saved.url = *file;
    saved.ownership = FloatingThumbnailOwnership::exported;
    m_records.recordExport({saved.url, saved.kind, saved.source});
    m_manager.update(saved);
    return saved;
}

void ThumbnailCards::deleteFile(const FloatingThumbnailItem &item)
{
    if (!isTemporary(item)) {
        m_records.deleteFile(item.url); // takes the card along
        return;
    }
    m_files.remove(item.url);
    remove(item.id);
}

void ThumbnailCards::removeCardsOf(const QUrl &file)
{
    for (const FloatingThumbnailItem &item : m_manager.items()) {
        if (item.url == file)
            remove(item.id);
    }
}

}
