#pragma once

#include "Capture/ScreenCaptureContext.h"

#include <QImage>

#include <functional>
#include <optional>
#include <vector>

class QObject;
class QWidget;

namespace duzedi {

/// Turns a part of the screen into a picture, without the pointer.
///
/// Rectangles are global points. Pictures have the screen's own pixels and a device pixel ratio of 1.
/// Windows marked by `ScreenGrabber::neverCapture` are in none of them.
class ScreenCaptureService {
public:
    using Picture = tl::expected<QImage, ScreenCaptureError>;
    using WindowIDs = std::vector<std::uint32_t>; // as `QWidget::winId()` gives them

    // Main thread.

    /// `missingScreen` when the screen has been unplugged.
    [[nodiscard]] static tl::expected<ScreenCaptureContext, ScreenCaptureError> makeContext(const ScreenInfo &screen);
    /// A rectangle of one screen as if the given windows were not there.
    [[nodiscard]] Picture capture(const Rect &rect, const ScreenInfo &screen, const QList<QWidget *> &hiding) const;
    /// The whole screen without this program's windows; without the given ones when it has no other.
    /// `done` is called on the thread of `receiver`, unless that is gone by then.
    static void captureDisplayImage(const ScreenCaptureContext &context, const WindowIDs &excluding, QObject *receiver,
                                    std::function<void(std::optional<QImage>)> done);

    // Any thread, which they block.

    [[nodiscard]] static Picture capture(const Rect &rect, const ScreenCaptureContext &context);
    /// As `captureDisplayImage`, cut to a rectangle. An empty list leaves nothing out.
    [[nodiscard]] static Picture capture(const Rect &rect, const ScreenCaptureContext &context,
                                         const WindowIDs &excluding);
    [[nodiscard]] static Picture captureForGIF(const Rect &rect, const ScreenCaptureContext &context);
    /// One window, also where others cover it. A window that draws no shadow gets a soft one.
    [[nodiscard]] static Picture captureWindow(std::int64_t windowID, bool includeShadow);
};

}
