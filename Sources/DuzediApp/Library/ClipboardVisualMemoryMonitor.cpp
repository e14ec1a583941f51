#include "Library/ClipboardVisualMemoryMonitor.h"

#include "Clipboard/Clipboard.h"
#include "Library/VisualMemorySourceCollector.h"
#include "Memory/ContentDigest.h"
#include "Memory/SensitiveText.h"
#include "Shell/Log/RuntimeLogger.h"
#include "Threads/Background.h"

#include <QTextBoundaryFinder>

#include <utility>

namespace duzedi {

namespace {

constexpr int shortestText = 3; // characters as people count them
constexpr int mostReads = 2; // at a time: a program that hangs, or sends a large picture, holds up nothing else

/// In one form of line ends, and without what surrounds it; empty when too little is left to be worth keeping.
QString normalized(QString text)
{
    text = text.replace(QLatin1String("\r\n"), QLatin1String("\n")).replace(u'\r', u'\n').trimmed();
    QTextBoundaryFinder finder(QTextBoundaryFinder::Grapheme, text.left(64 * shortestText));
    for (int count = 0; count < shortestText; ++count) {
        if (finder.toNextBoundary() < 0)
            return {};
    }
    return text;
}

}

ClipboardVisualMemoryMonitor::ClipboardVisualMemoryMonitor(Clipboard &clipboard, Handlers handlers)
    : m_clipboard(clipboard)
    , m_handlers(std::move(handlers))
{
    connect(&clipboard, &Clipboard::changed, this, &ClipboardVisualMemoryMonitor::handleChange);
}

void ClipboardVisualMemoryMonitor::handleChange()
{
    if (m_clipboard.writeTracker().consumePolicy(m_clipboard.changeCount())) {
        m_next.reset(); // gone before it could be read
        return;
    }
    m_next = VisualMemorySourceCollector::currentSource();
    read();
}

void ClipboardVisualMemoryMonitor::read()
{
    if (!m_next || m_reads == mostReads)
        return;
    const VisualMemorySource source = *std::exchange(m_next, std::nullopt);
    const ClipboardKinds wanted = m_handlers.wantedKinds();
    if (!wanted)
        return;
    ++m_reads;
    const auto readContent = [wanted] {
        CopiedContent content = readCopiedContent(wanted);
        content.text = normalized(content.text);
        if (looksSensitive(content.text)) {
            RuntimeLogger::log(QStringLiteral("clipboard text skipped by sensitive pattern"));
            content = {};
        }
        const QString digest = stableBytesDigest(content.image.isEmpty() ? content.text.toUtf8() : content.image);
        return std::pair(content, digest);
    };
    inBackground(this, readContent, [this, source](const std::pair<CopiedContent, QString> &read) {
        --m_reads;
        report(read.first, read.second, source);
        this->read();
    });
}

void ClipboardVisualMemoryMonitor::report(const CopiedContent &content, const QString &digest,
                                          const VisualMemorySource &source)
{
    if (!content.image.isEmpty()) {
        if (std::exchange(m_lastImageDigest, digest) != digest)
            m_handlers.onImageCopied(content.image, source);
    } else if (!content.text.isEmpty() && std::exchange(m_lastTextDigest, digest) != digest) {
        m_handlers.onTextCopied(content.text, source);
    }
}

}
