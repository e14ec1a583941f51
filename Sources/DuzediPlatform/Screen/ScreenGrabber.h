#pragma once

#include "X11/XConnection.h"

#include <QImage>
#include <QRect>

#include <tl/expected.hpp>

#include <vector>

class QWidget;

namespace duzedi {

enum class GrabError {
    noScreen, // no X server, or one that does not see the screen (Wayland)
    outside, // not wholly inside the root window
    gone, // no such window on the screen
    refused, // the server cannot do it
};

/// What must not be in a picture although it is on the screen.
struct LeftOut {
    bool ownWindows = false; // every window of this program
    std::vector<XWindow> windows; // a program's own windows, as `QWidget::winId()` gives them
};

/// Gets pixels off the screen, from any thread. The pointer is never in the picture.
///
/// Rectangles are pixels of the X root window (`ScreenSpace::toPixels`). Images are plain pixels:
/// their device pixel ratio is 1 on every screen. Opaque ones have the format RGB32, windows ARGB32_Premultiplied.
class ScreenGrabber {
public:
    /// Call once at start: from then on the server keeps every window's pixels, also of covered parts.
    static void prepare();
    /// Whether pictures of the screen can be had here. No prompt, no picture taken.
    [[nodiscard]] static bool seesScreen();

    [[nodiscard]] static tl::expected<QImage, GrabError> grab(const QRect &pixels, const LeftOut &leftOut = {});
    /// One window with its frame, also where others cover it or it leaves the screen. Shadows that the
    /// window draws itself are in the picture; `WindowShape` tells how wide they are.
    [[nodiscard]] static tl::expected<QImage, GrabError> grabWindow(XWindow window);

    /// The widget's window is in no picture from now on, as long as it lives. Main thread.
    static void neverCapture(QWidget *window);
};

}
