#pragma once

#include "Values/TextEnum.h"
#include "X11/XConnection.h"

#include <QImage>
#include <QRect>

#include <tl/expected.hpp>

#include <vector>

class QWidget;

namespace duzedi {

/// `noScreen`: no X server, or one that doesn't see the screen (Wayland). `outside`: not wholly inside the
/// root window. `gone`: no such window on the screen. `refused`: the server cannot do it.
DUZEDI_TEXT_ENUM(GrabError, noScreen, outside, gone, refused)

/// What must not be in a picture although it is on the screen.
struct LeftOut {
    bool ownWindows = false; // every window of this program
    std::vector<XWindow> windows; // a program's own windows, as `QWidget::winId()` gives them
    /// Some compositing managers paint the wallpaper where nobody else can read it. Whether to refuse
    /// a picture then in which it would come to light, instead of showing plain colour there.
    bool needsWallpaper = false;
};

struct WindowPicture {
    QImage image; // premultiplied, with the frame
    QRect body; // of the window without the shadow that it draws itself, in the image
};

/// Gets pixels off the screen, from any thread. The pointer is never in the picture.
///
/// Rectangles are pixels of the X root window (`ScreenSpace::toPixels`). Images are plain pixels:
/// their device pixel ratio is 1 on every screen. Their format is RGB32, but that of single
/// windows ARGB32_Premultiplied.
class ScreenGrabber {
public:
    /// Whether pictures of the screen can be had here. No prompt, no picture taken.
    [[nodiscard]] static bool seesScreen();

    [[nodiscard]] static tl::expected<QImage, GrabError> grab(const QRect &pixels, const LeftOut &leftOut = {});
    /// One window, also where others cover it or it leaves the screen.
    [[nodiscard]] static tl::expected<WindowPicture, GrabError> grabWindow(XWindow window);
    /// Lets a covered window paint itself, which takes a moment, for a picture that may be wanted soon.
    static void prepareWindow(XWindow window);

    /// The widget's window is in no picture from now on, as long as it lives. Main thread.
    static void neverCapture(QWidget *window);
    [[nodiscard]] static bool isCaptured(const QWidget &window);
};

}
