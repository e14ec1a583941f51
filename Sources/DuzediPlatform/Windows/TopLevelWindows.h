#pragma once

#include "X11/XConnection.h"

#include <QRect>
#include <QRegion>

namespace duzedi {

/// A window as it stands on the screen.
struct TopLevelWindow {
    XWindow frame = 0; // what the window manager put around it; the window itself when it has no frame
    XWindow client = 0; // the program's own window
    QRect pixels; // of the frame with its border, in the root window
    int border = 0;
    std::uint8_t depth = 0;
    xcb_visualid_t visual = 0;
    bool unmanaged = false; // menus, tooltips and the like, which place themselves

    bool operator==(const TopLevelWindow &) const = default;
};

/// Everything visible, from the bottom to the top. Windows that vanish meanwhile are left out.
[[nodiscard]] std::vector<TopLevelWindow> topLevelWindows(XConnection &x);

/// The same in a third of the time, without looking for the programs' own windows: `client` is the frame.
[[nodiscard]] std::vector<TopLevelWindow> topLevelFrames(XConnection &x);

/// What the window covers of the root window. Some window managers give every frame a shape. Empty when it has
/// vanished.
[[nodiscard]] QRegion shapeOf(XConnection &x, const TopLevelWindow &window);

/// Whether Qt made this window in this process.
[[nodiscard]] bool isOwnWindow(XWindow window);

}
