#pragma once

#include <QString>
#include <QUrl>

class QImage;

namespace duzedi {

class Clipboard;

/// Copies results to the clipboard. The program's own library skips what comes from here.
class ExportService {
public:
    explicit ExportService(Clipboard &clipboard)
        : m_clipboard(clipboard)
    {
    }

    void copyImageToPasteboard(const QImage &image);
    void copyFileToPasteboard(const QUrl &file);
    void copyTextToPasteboard(const QString &text);

private:
    Clipboard &m_clipboard;
};

}
