#pragma once

#include "X11/XConnection.h"

#include <QPoint>

namespace duzedi {

/// Turns the wheel of the mouse as a hand would: in notches, of which each program makes its own distance.
class ScrollWheel {
public:
    /// Whether it can be turned here.
    [[nodiscard]] static bool isAvailable(XConnection &x);

    /// Towards the user: the page moves up. It goes to whatever lies under the pointer.
    static void turnDown(XConnection &x, int notches);
};

/// The pointer in the root window, and what would change the meaning of the wheel.
struct PointerState {
    QPoint position;
    /// A modifier key or a mouse button is down: with Ctrl the wheel zooms.
    bool isInUse = false;

    [[nodiscard]] static PointerState current(XConnection &x);
    static void moveTo(XConnection &x, QPoint position);
};

}
