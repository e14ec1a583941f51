#include "Windows/FloatingWindowHints.h"

#include "X11/XConnection.h"

#include <QWindow>

#include <array>

namespace duzedi {

void floatOnEveryWorkspace(const QWindow &window)
{
    XConnection *x = XConnection::ofThisThread();
    if (!x || !window.handle())
        return;
    const auto id = static_cast<XWindow>(window.winId());
    constexpr std::uint32_t everyWorkspace = 0xffffffff;
    xcb_change_property(*x, XCB_PROP_MODE_REPLACE, id, x->atom("_NET_WM_DESKTOP"), XCB_ATOM_CARDINAL, 32, 1,
                        &everyWorkspace);
    // Qt adds its own states to these when it shows the window.
    const std::array states{x->atom("_NET_WM_STATE_SKIP_TASKBAR"), x->atom("_NET_WM_STATE_SKIP_PAGER"),
                            x->atom("_NET_WM_STATE_STICKY")};
    xcb_change_property(*x, XCB_PROP_MODE_REPLACE, id, x->atom("_NET_WM_STATE"), XCB_ATOM_ATOM, 32, states.size(),
                        states.data());
    // Another connection than Qt's: the server must have this before Qt maps the window.
    std::free(xcb_get_input_focus_reply(*x, xcb_get_input_focus(*x), nullptr));
}

}
