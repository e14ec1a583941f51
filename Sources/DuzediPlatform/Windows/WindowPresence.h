#pragma once

#include "X11/XConnection.h"

class QWindow;

namespace duzedi {

/// Shows a window on every workspace and in no list of open windows. To be called each time before it is shown.
void belongToDesktop(QWindow &window);

/// Lets the next window that opens take the keyboard. Window managers refuse that when the user's last action in this
/// program lies back, and they don't see the click on a panel or the shortcut that opens it.
void claimUserAction();

/// The outermost window around this one: what its window manager gave it, or itself. 0 without an X server.
[[nodiscard]] XWindow outermostWindow(const QWindow &window);
[[nodiscard]] bool isOnScreen(XWindow window);

}
