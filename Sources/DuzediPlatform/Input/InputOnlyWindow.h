#pragma once

#include "X11/XConnection.h"

#include <QRegion>

namespace duzedi {

/// A window without pixels, known to no window manager: it takes the pointer from what lies below, and nobody sees it.
/// Hidden at first. The connection must live longer.
class InputOnlyWindow {
public:
    explicit InputOnlyWindow(xcb_connection_t *connection, std::uint32_t events = 0);
    ~InputOnlyWindow();
    InputOnlyWindow(const InputOnlyWindow &) = delete;
    InputOnlyWindow &operator=(const InputOnlyWindow &) = delete;

    /// In pixels of the root window.
    void setPixels(const QRegion &pixels) const;
    /// Above all windows. Returns when the ones below have been told that the pointer has left them.
    void show() const;
    void hide() const;
    /// By its name in the desktop's cursor theme.
    void setCursor(const QByteArray &name) const;

private:
    xcb_connection_t *m_x;
    XWindow m_window;
};

}
