#pragma once

#include "Geometry/Rect.h"
#include "Glass/GlassFloatingPanel.h"

#include <QDeadlineTimer>
#include <QTimer>

#include <functional>
#include <vector>

namespace duzedi {

struct VisualMemoryItem;

/// The window of the main menu. It stays on top and on every workspace, and closes only when it is
/// told to. While an item is dragged out of it, it is out of sight.
class MainMenuPopover : public GlassFloatingPanel {
    Q_OBJECT

public:
    MainMenuPopover();

    enum class Keyboard { taken, leftAlone }; // until a click into the menu
    /// Takes over the content, whose size the window gets. Must not be called before `dismiss` is done.
    void open(QWidget *content, const Rect &anchor, Keyboard keyboard);
    /// Moves the open window, if nobody has used it yet.
    void follow(const Rect &anchor);
    /// Puts other content into the open window.
    void replaceContent(QWidget *content);
    /// Runs `onClosed` as soon as nothing of the window is left on the screen; before it returns when nothing is now.
    void dismiss(std::function<void()> onClosed = {});

    /// While an input method puts words together, the presses elsewhere are on its list of words.
    [[nodiscard]] bool isComposing() const { return m_isComposing; }

    void dragOut(const VisualMemoryItem &item, const QPixmap &picture);

Q_SIGNALS:
    /// Where the window is on the screen; an empty rectangle when it is gone.
    void frameChanged(const duzedi::Rect &frame);
    void escapePressed();
    /// A mouse button went down in another window of this program.
    void pressedOutside(duzedi::Point position);
    /// Another program has the keyboard now, and not because it was given something by a drag.
    void programLeft();

protected:
    bool event(QEvent *event) override;
    bool eventFilter(QObject *watched, QEvent *event) override;
    void keyPressEvent(QKeyEvent *event) override;

private:
    void takeKeyboard();
    void place();
    void checkWhetherProgramWasLeft();
    void finishClosing();

    QWidget *m_content = nullptr;
    Rect m_anchor;
    bool m_hadKeyboard = false; // since it was opened
    bool m_isComposing = false;
    bool m_isDragging = false;
    QDeadlineTimer m_dropReceiverMayTakeOver{0};
    std::uint32_t m_closingFrame = 0; // the window manager's, until it has taken it away
    QDeadlineTimer m_closingLimit{0};
    QTimer m_closingCheck;
    QTimer m_leaveCheck;
    std::vector<std::function<void()>> m_pendingCloseCompletions;
};

}
