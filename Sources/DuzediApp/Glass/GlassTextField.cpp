#include "Glass/GlassTextField.h"

#include "Clipboard/Clipboard.h"

#include <QContextMenuEvent>
#include <QKeyEvent>
#include <QMenu>

namespace duzedi {

void GlassTextField::keyPressEvent(QKeyEvent *event)
{
    if (event->matches(QKeySequence::Paste))
        pasteFrom(QClipboard::Clipboard);
    else
        QLineEdit::keyPressEvent(event);
}

void GlassTextField::mouseReleaseEvent(QMouseEvent *event)
{
    if (event->button() == Qt::MiddleButton)
        pasteFrom(QClipboard::Selection);
    else
        QLineEdit::mouseReleaseEvent(event);
}

/// As Qt's, which would ask what is on the clipboard before it opens.
void GlassTextField::contextMenuEvent(QContextMenuEvent *event)
{
    auto *menu = new QMenu(this);
    menu->setAttribute(Qt::WA_DeleteOnClose);
    const auto add = [&](const char *title, QKeySequence::StandardKey key, bool isPossible, auto perform) {
        const QString keys = QKeySequence(key).toString(QKeySequence::NativeText);
        menu->addAction(QLineEdit::tr(title) + u'\t' + keys, this, perform)->setEnabled(isPossible);
    };
    add("&Undo", QKeySequence::Undo, isUndoAvailable(), &QLineEdit::undo);
    add("&Redo", QKeySequence::Redo, isRedoAvailable(), &QLineEdit::redo);
    menu->addSeparator();
    add("Cu&t", QKeySequence::Cut, hasSelectedText(), &QLineEdit::cut);
    add("&Copy", QKeySequence::Copy, hasSelectedText(), &QLineEdit::copy);
    add("&Paste", QKeySequence::Paste, true, [this] { pasteFrom(QClipboard::Clipboard); });
    menu->addSeparator();
    add("Select All", QKeySequence::SelectAll, !text().isEmpty(), &QLineEdit::selectAll);
    menu->popup(event->globalPos());
}

void GlassTextField::pasteFrom(QClipboard::Mode source)
{
    Clipboard::read(
        ClipboardKind::text, this, [this](const ClipboardContents &contents) { insert(contents.text); }, source);
}

}
