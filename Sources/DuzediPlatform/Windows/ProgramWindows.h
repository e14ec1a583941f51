#pragma once

#include "X11/XConnection.h"

#include <QList>
#include <QMargins>
#include <QRect>
#include <QString>

#include <optional>
#include <set>
#include <vector>

namespace duzedi {

/// A program's window as a person knows it: no panel, no menu, nothing minimised or on another workspace.
struct ProgramWindow {
    XWindow id = 0;
    QString title;
    QString program; // empty when the window doesn't tell
    std::optional<int> pid;
    QRect pixels; // with its frame and without its shadow, in the root window
    bool isInFullView = false; // nothing covers it, nor shows through it

    bool operator==(const ProgramWindow &) const = default;
};

/// Front to back, on the calling thread's own connection. None without an X server. The windows `unseen` cover nothing.
[[nodiscard]] std::vector<ProgramWindow> programWindows(const std::set<XWindow> &unseen = {});

/// The window that the user works in; 0 when the window manager doesn't tell, or none is.
[[nodiscard]] XWindow activeWindow();
/// Whether a window covers the whole screen, panels and all, as presentations and games do.
[[nodiscard]] bool isFullScreen(XWindow window);
/// Gives it the keyboard, as a click on it in a list of windows does.
void activateWindow(XWindow window);

/// How far the shadow that a window draws itself reaches into its own pixels.
[[nodiscard]] QMargins ownShadowOf(XConnection &x, XWindow window);

}
