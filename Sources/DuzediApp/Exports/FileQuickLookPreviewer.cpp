#include "Exports/FileQuickLookPreviewer.h"

#include "Exports/FilePreviewWindow.h"

#include <QDesktopServices>

namespace duzedi {

FileQuickLookPreviewer::~FileQuickLookPreviewer()
{
    delete m_window;
}

void FileQuickLookPreviewer::preview(const QUrl &url)
{
    delete m_window;
    m_window = new FilePreviewWindow;
    m_window->setAttribute(Qt::WA_DeleteOnClose);
    if (!m_window->open(url.toLocalFile())) {
        delete m_window;
        QDesktopServices::openUrl(url);
    }
}

}
