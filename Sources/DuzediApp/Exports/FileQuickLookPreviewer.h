#pragma once

#include <QPointer>
#include <QUrl>

namespace duzedi {

class FilePreviewWindow;

/// Shows a picture or animation in a window of its own; every other file in its usual program.
class FileQuickLookPreviewer {
public:
    FileQuickLookPreviewer() = default;
    ~FileQuickLookPreviewer();
    FileQuickLookPreviewer(const FileQuickLookPreviewer &) = delete;
    FileQuickLookPreviewer &operator=(const FileQuickLookPreviewer &) = delete;

    void preview(const QUrl &url);

private:
    QPointer<FilePreviewWindow> m_window;
};

}
