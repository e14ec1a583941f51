#pragma once

#include "X11/XConnection.h"

#include <QImage>

namespace duzedi {

/// What programs that paint the wallpaper onto the root window leave there for others; 0 where none does.
[[nodiscard]] xcb_pixmap_t rootPixmap(XConnection &x);

/// The part of it that a screen shows; null where there is none. Safe on any thread.
[[nodiscard]] QImage rootPicture(const QRect &pixels);

}
