#pragma once

#include "Clipboard/ClipboardContents.h"

#include <QByteArray>
#include <QString>

namespace duzedi {

/// What somebody copied, as it is worth keeping: a picture or a text, never both.
struct CopiedContent {
    QString text;
    QByteArray image; // a PNG file, or that of another kind in which the picture was offered
};

/// Reads what lies on the clipboard now, the picture of a copied file as well. Where there is a picture, the text
/// beside it doesn't count, not even when only texts are wanted. What a password manager marks as secret isn't read.
/// Takes its time, and gives up on programs that don't answer: not for the main thread.
[[nodiscard]] CopiedContent readCopiedContent(ClipboardKinds wanted);

}
