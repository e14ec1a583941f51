#pragma once

#include "Exports/RecentExportStore.h"
#include "Memory/VisualMemoryItem.h"

#include <functional>

namespace duzedi {

class FlowHost;
class VisualMemoryLibrary;

/// What the program remembers of the files it made for the user: the recent exports and the library.
class ExportRecords {
public:
    ExportRecords(FlowHost &host, VisualMemoryLibrary &library);

    struct Entry {
        QUrl url;
        ExportKind kind = ExportKind::screenshot;
        VisualMemorySource source;
    };
    // `force`: into the library also when the preferences leave out its kind.
    void recordExport(const Entry &entry, bool force = false);
    void recordVisualMemory(const Entry &entry, bool force = false);

    /// Deletes the file and forgets it. False, and the user told, when it is still there.
    bool deleteFile(const QUrl &url);
    std::function<void(const QUrl &)> onFileDeleted;

private:
    FlowHost &m_host;
    VisualMemoryLibrary &m_library;
    RecentExportStore m_recentStore;
};

}
