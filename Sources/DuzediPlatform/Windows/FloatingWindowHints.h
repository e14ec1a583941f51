#pragma once

class QWindow;

namespace duzedi {

/// Asks the window manager to show a window on every workspace, and in no list of windows.
/// To be called before each show: managers forget it when the window is hidden.
void floatOnEveryWorkspace(const QWindow &window);

}
