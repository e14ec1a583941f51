#pragma once

#include "X11/XConnection.h"

class QWindow;

namespace duzedi {

/// Asks the window manager to show a window on every workspace, and in no list of windows.
/// To be called before each show: managers forget it when the window is hidden.
void floatOnEveryWorkspace(const QWindow &window);

/// Once such a tool window closes, the keyboard goes back to the program that had it. KDE would give it to another
/// window of this program, and raise that. To be called after each show: Qt ties the window to the program then.
void detachFromProgram(const QWindow &tool);

/// Brings a visible window to the workspace on which the user is.
void moveToCurrentWorkspace(const QWindow &window);

/// Lets the next window that opens take the keyboard. Window managers refuse that when the user's last action in this
/// program lies back, and they don't see the click on a panel or the shortcut that opens it.
void claimUserAction();

/// Whether keys go to this window right now. Qt hears a little later that they don't. True without an X server.
[[nodiscard]] bool hasKeyboard(const QWindow &window);

/// Returns when the server has shown and painted what this program's windows have asked for until now. Pictures of the
/// screen are taken on another connection, which may be ahead.
void finishPainting();

/// The outermost window around this one: what its window manager gave it, or itself. 0 without an X server.
[[nodiscard]] XWindow outermostWindow(const QWindow &window);
[[nodiscard]] bool isOnScreen(XWindow window);

}
