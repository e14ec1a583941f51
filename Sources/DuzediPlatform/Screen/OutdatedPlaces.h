#pragma once

#include <QRegion>

#include <chrono>

class QWidget;

namespace duzedi {

/// Remembers for a moment where a window was that has just closed. Compositing managers repaint the screen a little
/// later, and many let windows fade away, so a picture taken now would still show it. `ScreenGrabber` therefore paints
/// these places from the windows below, or waits until the screen has changed. Any thread.
class OutdatedPlaces {
public:
    /// To be called when a window of this program has been hidden, or has repainted itself for the picture.
    static void add(const QWidget &window);
    /// To be called when the user has chosen an entry of a menu that another program shows, as panels do for us. It
    /// closes now, but nobody tells when, nor where it is: probably around the pointer.
    static void addMenuAtPointer();

    struct Found {
        QRegion pixels; // of the X root window
        bool canBePainted = true; // from the windows below; else only waiting helps
        std::chrono::steady_clock::time_point focusSettled; // the window that gets the keyboard has an active title
        std::chrono::steady_clock::time_point until; // the screen has at least begun to change
    };
    /// The places inside an area of the X root window.
    [[nodiscard]] static Found in(const QRect &area);
};

}
