#pragma once

#include "Library/ClipboardVisualMemoryMonitor.h"
#include "LibraryWindow/LibraryHost.h"

#include <QObject>

#include <memory>

namespace duzedi {

class Clipboard;
class ExportRecords;
class FileQuickLookPreviewer;
class FlowHost;
class ScreenshotEditing;
class VisualMemoryLibrary;
class VisualMemoryLibraryWindow;

/// The library's window with all that can be done there, and what is copied anywhere on its way into the library.
class LibraryFlow : public QObject {
    Q_OBJECT

public:
    struct Services {
        VisualMemoryLibrary &library;
        Clipboard &clipboard;
        FileQuickLookPreviewer &previewer;
        ExportRecords &records;
        ScreenshotEditing &editing;
    };
    LibraryFlow(FlowHost &host, const Services &services);
    ~LibraryFlow() override;

    void openVisualLibrary();
    void tearDown();

private:
    [[nodiscard]] ClipboardVisualMemoryMonitor::Handlers clipboardHandlers();
    [[nodiscard]] LibraryHost windowHost();
    void open(const VisualMemoryItem &item);
    void copyText(const VisualMemoryItem &item);
    void exportToNotes(const VisualMemoryItem &item);

    FlowHost &m_host;
    Services m_services;
    ClipboardVisualMemoryMonitor m_monitor;
    std::unique_ptr<VisualMemoryLibraryWindow> m_window; // from the first time on
};

}
