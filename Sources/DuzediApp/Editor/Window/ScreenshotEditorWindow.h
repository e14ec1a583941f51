#pragma once

#include <QWidget>

class QScreen;

namespace duzedi {

/// Covers a whole screen with the editor's canvas. The window manager knows it, unlike the selection's overlay, so that
/// its dialogs come up above it.
class ScreenshotEditorWindow : public QWidget {
    Q_OBJECT

public:
    /// Takes over the canvas.
    ScreenshotEditorWindow(QScreen *screen, QWidget *canvas);

    void open();
    /// Whether the window manager has let it onto the screen since it was opened. One that hangs doesn't.
    [[nodiscard]] bool hasAppeared() const { return m_hasAppeared; }

Q_SIGNALS:
    /// Its picture is on the screen.
    void appeared();
    /// The window manager was told to close it.
    void closeRequested();

protected:
    bool eventFilter(QObject *watched, QEvent *event) override;
    void changeEvent(QEvent *event) override;
    void resizeEvent(QResizeEvent *event) override;
    void closeEvent(QCloseEvent *event) override;
    void hideEvent(QHideEvent *event) override;

private:
    QWidget *m_canvas;
    bool m_hasAppeared = false;
};

}
