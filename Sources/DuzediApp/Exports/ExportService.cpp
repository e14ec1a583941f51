#include "Exports/ExportService.h"

#include "Clipboard/Clipboard.h"

namespace duzedi {

void ExportService::copyImageToPasteboard(const QImage &image)
{
    m_clipboard.copyImage(image);
}

void ExportService::copyFileToPasteboard(const QUrl &file)
{
    m_clipboard.copyFiles({file});
}

void ExportService::copyTextToPasteboard(const QString &text)
{
    m_clipboard.copyText(text);
}

}
