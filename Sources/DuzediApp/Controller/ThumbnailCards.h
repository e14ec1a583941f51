#pragma once

#include "Exports/FloatingThumbnailFileStore.h"
#include "Thumbnails/FloatingThumbnailManager.h"

namespace duzedi {

class Clipboard;
class ExportRecords;
class FlowHost;

/// Shows the results of captures as cards, and carries out what the user does with them.
class ThumbnailCards : public QObject {
public:
    ThumbnailCards(FlowHost &host, ExportRecords &records, Clipboard &clipboard);
    ~ThumbnailCards() override;

    // Called with an item that has its image. Its card stays until `remove`.
    std::function<void(const FloatingThumbnailItem &)> onPin;
    std::function<void(const FloatingThumbnailItem &)> onAnnotate;

    /// Keeps a picture that has no file yet, and shows its card. When the disk doesn't take it, the clipboard does.
    void keep(const FloatingThumbnailItem &item);
    void show(const FloatingThumbnailItem &item) { m_manager.show(item); }
    /// The card alone.
    void remove(const QUuid &id) { m_manager.dismiss(id); }
    /// For the files of a temporary item: nobody needs it any more.
    void dropTemporaryFile(const QUrl &file) const { m_files.remove(file); }

    /// The cards lie above all windows, but never on the menu.
    void keepClearOf(const Rect &menu) { m_manager.keepClearOf(menu); }
    /// For the file of a temporary item that has lost its card: it goes to the export folder.
    void saveTemporaryFile(const QUrl &file, const VisualMemorySource &source);

    void applyPreferences();
    /// To be called with every change of the program's state.
    void updatePresentation();
    /// Moves what an earlier run left unsaved to the export folder.
    void recoverFiles();
    /// Saves what has no file in the export folder, and closes all cards.
    void tearDown();

private:
    void perform(FloatingThumbnailAction action, const FloatingThumbnailItem &item);
    void copy(const FloatingThumbnailItem &item);
    /// Hands the item on with its image, which may have to be read first.
    void withImage(const FloatingThumbnailItem &item, const std::function<void(const FloatingThumbnailItem &)> &use);
    /// The item as it is in the export folder; nothing, and the user told, when it can't be moved there.
    std::optional<FloatingThumbnailItem> save(const FloatingThumbnailItem &item);
    void deleteFile(const FloatingThumbnailItem &item);
    void removeCardsOf(const QUrl &file);

    FlowHost &m_host;
    ExportRecords &m_records;
    Clipboard &m_clipboard;
    FloatingThumbnailFileStore m_files;
    FloatingThumbnailManager m_manager;
};

}
