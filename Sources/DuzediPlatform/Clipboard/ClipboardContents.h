#pragma once

#include <QByteArray>
#include <QFlags>
#include <QImage>
#include <QList>
#include <QString>
#include <QUrl>

namespace duzedi {

enum class ClipboardKind { text = 1, image = 2, files = 4 };
Q_DECLARE_FLAGS(ClipboardKinds, ClipboardKind)
Q_DECLARE_OPERATORS_FOR_FLAGS(ClipboardKinds)

/// What was read from the clipboard. A kind that isn't offered, or wasn't asked for, is empty.
struct ClipboardContents {
    QString text;
    QImage image;
    QByteArray imageData; // the file that `image` was decoded from
    QList<QUrl> files; // local ones only
};

}
