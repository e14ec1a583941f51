#pragma once

#include "Exports/RecentExportStore.h"
#include "Memory/VisualMemoryItem.h"

#include <QPointer>

#include <functional>

class QMessageBox;

namespace duzedi {

class FlowHost;
class VisualMemoryLibrary;

/// What the program remembers of the files it made for the user: the recent exports and the library.
class ExportRecords {
public:
    ExportRecords(FlowHost &host, VisualMemoryLibrary &library);
    ~ExportRecords();

    struct Entry {
        QUrl url;
        ExportKind kind = ExportKind::screenshot;
        VisualMemorySource source;
    };
    // `force`: into the library also when the preferences leave out its kind.
    void recordExport(const Entry &entry, bool force = false);
    void recordVisualMemory(const Entry &entry, bool force = false);

    /// Moves the file to the trash and forgets it. Where there is no trash for it, the user is asked first.
    void deleteFile(
        const QUrl &url, std::function<void()> deleted = [] {});
    /// Called with every file that is gone.
    std::function<void(const QUrl &)> onFileDeleted;

private:
    void askToErase(const QUrl &url, std::function<void()> deleted);
    void forget(const QUrl &url, const std::function<void()> &deleted);

    FlowHost &m_host;
    VisualMemoryLibrary &m_library;
    RecentExportStore m_recentStore;
    QPointer<QMessageBox> m_question;
};

}
