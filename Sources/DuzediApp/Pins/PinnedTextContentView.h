#pragma once

#include "Preferences/BehaviourChoices.h"

#include <QWidget>

class QPlainTextEdit;

namespace duzedi {

class Clipboard;
class PinnedScreenshotWindow;
class PinnedTextResizeHandleView;

struct PinnedTextOptions {
    QString text;
    PinnedMouseDoubleClickAction leftDoubleClickAction = PinnedMouseDoubleClickAction::close;
    PinnedMouseDoubleClickAction rightDoubleClickAction = PinnedMouseDoubleClickAction::copyAndClose;
};

/// A note: a bar to drag it by, and its text to read, select and copy.
class PinnedTextContentView : public QWidget {
    Q_OBJECT

public:
    PinnedTextContentView(const PinnedTextOptions &options, Clipboard &clipboard);

protected:
    void paintEvent(QPaintEvent *event) override;
    void resizeEvent(QResizeEvent *event) override;
    // What reaches the view itself happened on the bar: the text and the buttons keep theirs.
    void mousePressEvent(QMouseEvent *event) override;
    void mouseMoveEvent(QMouseEvent *event) override;
    void mouseReleaseEvent(QMouseEvent *event) override;
    void mouseDoubleClickEvent(QMouseEvent *event) override;

private:
    [[nodiscard]] PinnedScreenshotWindow &pin() const;
    [[nodiscard]] QLayout *makeBar();
    void copyAll() const;

    PinnedTextOptions m_options;
    Clipboard &m_clipboard;
    QPlainTextEdit *m_text;
    PinnedTextResizeHandleView *m_resizeHandle;
};

}
