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
    if (!m_isReading)
        read();
}

void ClipboardVisualMemoryMonitor::read()
{
    const ClipboardKinds wanted = m_handlers.wantedKinds();
    const auto source = std::exchange(m_next, std::nullopt);
    if (!source || !wanted)
        return;
    m_source = *source;
    m_isReading = true;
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
    inBackground(this, readContent, [this](const std::pair<CopiedContent, QString> &read) {
        m_isReading = false;
        report(read.first, read.second);
        this->read();
    });
}

void ClipboardVisualMemoryMonitor::report(const CopiedContent &content, const QString &digest)
{
    if (!content.image.isEmpty()) {
        if (std::exchange(m_lastImageDigest, digest) != digest)
            m_handlers.onImageCopied(content.image, m_source);
    } else if (!content.text.isEmpty() && std::exchange(m_lastTextDigest, digest) != digest) {
        m_handlers.onTextCopied(content.text, m_source);
    }
}

}
