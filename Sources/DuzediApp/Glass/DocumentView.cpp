#include "Glass/DocumentView.h"

#include "Glass/GlassFont.h"

#include <QDesktopServices>
#include <QImage>
#include <QTextBlock>

namespace duzedi {

namespace {

void giveLinesRoom(QTextDocument &document)
{
    constexpr double spacing = 4;
    for (QTextBlock block = document.begin(); block.isValid(); block = block.next()) {
        QTextBlockFormat format = block.blockFormat();
        format.setLineHeight(spacing, QTextBlockFormat::LineDistanceHeight);
        QTextCursor(block).setBlockFormat(format);
    }
}

void openInBrowser(const QUrl &link)
{
    if (link.scheme() == QStringLiteral("https") || link.scheme() == QStringLiteral("http"))
        QDesktopServices::openUrl(link);
}

}

DocumentView::DocumentView(double fontSize)
{
    setFrameShape(QFrame::NoFrame);
    viewport()->setAutoFillBackground(false);
    setFont(glassFont(fontSize));
    setOpenLinks(false);
    connect(this, &QTextBrowser::anchorClicked, this, openInBrowser);
    document()->setDocumentMargin(0);
}

void DocumentView::showMarkdown(const QString &text)
{
    document()->setMarkdown(text, QTextDocument::MarkdownNoHTML);
    giveLinesRoom(*document());
    moveCursor(QTextCursor::Start);
}

QVariant DocumentView::loadResource(int, const QUrl &)
{
    QImage nothing(1, 1, QImage::Format_ARGB32_Premultiplied); // else there is a sign for what is missing
    nothing.fill(Qt::transparent);
    return nothing;
}

}
