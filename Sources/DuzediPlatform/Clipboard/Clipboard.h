#pragma once

#include "Clipboard/AppClipboardWriteTracker.h"
#include "Clipboard/ClipboardContents.h"

#include <QClipboard>
#include <QObject>

#include <functional>

class QMimeData;

namespace duzedi {

/// The desktop's clipboard. There is one, owned by the controller; main thread only.
class Clipboard : public QObject {
    Q_OBJECT

public:
    explicit Clipboard(QObject *parent = nullptr);

    /// Grows with every change, whoever made it; after a write of our own at once.
    [[nodiscard]] qint64 changeCount() const { return m_changeCount; }
    /// Holds the change counts of everything written below.
    [[nodiscard]] AppClipboardWriteTracker &writeTracker() { return m_writeTracker; }

    void copyText(const QString &text);
    /// Returns at once: the picture is offered as PNG, and encoded when somebody pastes it.
    void copyImage(const QImage &image);
    void copyFiles(const QList<QUrl> &files);

    /// Hands over what is on the clipboard, later and on this thread, unless `context` is gone by then.
    /// A program that doesn't answer counts as offering nothing; it never holds this one up.
    /// `source` may also be what is selected somewhere, without having been copied.
    static void read(ClipboardKinds wanted, QObject *context, std::function<void(const ClipboardContents &)> done,
                     QClipboard::Mode source = QClipboard::Clipboard);

Q_SIGNALS:
    void changed();

private:
    void write(QMimeData *data);

    qint64 m_changeCount = 0;
    AppClipboardWriteTracker m_writeTracker;
};

}
