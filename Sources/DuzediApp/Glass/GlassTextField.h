#pragma once

#include <QClipboard>
#include <QLineEdit>

namespace duzedi {

/// A line to type in. Pasting never waits for the program that has the text, as it would in Qt's own.
class GlassTextField : public QLineEdit {
    Q_OBJECT

public:
    using QLineEdit::QLineEdit;

protected:
    void keyPressEvent(QKeyEvent *event) override;
    void mouseReleaseEvent(QMouseEvent *event) override;
    void contextMenuEvent(QContextMenuEvent *event) override;

private:
    void pasteFrom(QClipboard::Mode source);
};

}
