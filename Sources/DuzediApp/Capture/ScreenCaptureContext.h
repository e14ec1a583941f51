#pragma once

#include "Capture/ScreenCaptureError.h"
#include "Screen/ScreenSpace.h"

#include <tl/expected.hpp>

namespace duzedi {

/// A screen as it was when a capture or a recording began. A plain value: it may go to any thread.
struct ScreenCaptureContext {
    ScreenInfo screen;
    Rect virtualDesktopFrame; // around all screens
    QRect desktopPixels; // the same in the X root window

    /// The pixels of `rect` in a picture of the whole screen, whose size may differ from the screen's.
    /// Parts of a pixel count as whole ones. An overshoot of one pixel, as rounded points give at a
    /// fractional scale, is cut off; more than that is an error.
    [[nodiscard]] tl::expected<QRect, ScreenCaptureError> crop(const Rect &rect, QSize picture) const;

    bool operator==(const ScreenCaptureContext &) const = default;
};

}
