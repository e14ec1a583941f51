#pragma once

#include "Screen/ScreenSpace.h"
#include "Screen/UpwardView.h"

#include <QTimer>

namespace duzedi {

/// A window that covers one whole screen, panels included, and lies above all others. No window manager knows of it.
/// While it is open it holds the keyboard; afterwards that goes back by itself to the window that had it.
class OverlayWindow : public UpwardView {
    Q_OBJECT

public:
    explicit OverlayWindow(const ScreenInfo &screen);

    [[nodiscard]] const ScreenInfo &screenInfo() const { return m_screen; }

    void open();
    /// Gives the keyboard back and ignores the pointer, but stays in sight.
    void stopInput();

Q_SIGNALS:
    /// The screen was unplugged or has another size now.
    void screenChanged();

private:
    void holdKeyboard();
    void takeKeyboardFrom(const QWindow *window);

    ScreenInfo m_screen;
    QTimer m_keyboardRetry;
};

}
