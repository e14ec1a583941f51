#pragma once

#include "Clipboard/CopiedContent.h"
#include "Memory/VisualMemoryItem.h"

#include <QObject>

#include <functional>
#include <optional>

namespace duzedi {

class Clipboard;

/// Hears once of everything that is copied in any program, except for what this one copies itself, and what looks like
/// a secret.
class ClipboardVisualMemoryMonitor : public QObject {
    Q_OBJECT

public:
    struct Handlers {
        std::function<ClipboardKinds()> wantedKinds; // asked before anything is read
        std::function<void(const QString &, const VisualMemorySource &)> onTextCopied;
        std::function<void(const QByteArray &file, const VisualMemorySource &)> onImageCopied;
    };

    ClipboardVisualMemoryMonitor(Clipboard &clipboard, Handlers handlers);

private:
    void handleChange();
    void read();
    void report(const CopiedContent &content, const QString &digest, const VisualMemorySource &source);

    Clipboard &m_clipboard;
    Handlers m_handlers;
    std::optional<VisualMemorySource> m_next; // of what is still to be read
    int m_reads = 0; // that last
    QString m_lastTextDigest;
    QString m_lastImageDigest;
};

}
