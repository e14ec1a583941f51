#pragma once

#include <QRegion>

#include <chrono>

class QWidget;

namespace duzedi {

/// Where the screen may still show what is gone: compositing managers paint it anew a moment later, and let windows
/// fade away. `ScreenGrabber` takes such places from the windows themselves, or waits until the screen shows them
/// right. From any thread.
class OutdatedPlaces {
public:
    /// To be called when a window of this program vanishes or has just painted itself anew.
    static void add(const QWidget &window);
    /// The user has chosen an entry of a menu that another program has drawn at the pointer, and will now close.
    static void addMenuAtPointer();

    struct Found {
        QRegion pixels; // of the root window
        bool isOurs = true; // else nobody knows when the window is gone, and whether it is one
        std::chrono::steady_clock::time_point focusSettled; // the window that gets the keyboard now looks active
        std::chrono::steady_clock::time_point until; // by then the screen has at least begun to change
    };
    [[nodiscard]] static Found in(const QRect &area);
};

}
