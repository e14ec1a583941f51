#include "Appearance/WindowSurfaceHints.h"

#include "X11/XConnection.h"

#include <QGuiApplication>
#include <QWindow>

#include <array>
#include <cmath>
#include <vector>

#include <xcb/shape.h>
#include <xcb/xcb.h>

namespace duzedi {

namespace {

xcb_connection_t *connectionFor(const QWindow &window)
{
    const auto *x11 = qGuiApp->nativeInterface<QNativeInterface::QX11Application>();
    return x11 && window.handle() ? x11->connection() : nullptr;
}

void setCardinals(xcb_connection_t *connection, xcb_window_t window, xcb_atom_t name,
                  const std::vector<uint32_t> &values)
{
    xcb_change_property(connection, XCB_PROP_MODE_REPLACE, window, name, XCB_ATOM_CARDINAL, 32,
                        static_cast<uint32_t>(values.size()), values.data());
}

}

void setOwnShadowMargins(const QWindow &window, const QMargins &margins)
{
    auto *connection = connectionFor(window);
    XConnection *atoms = XConnection::ofThisThread();
    if (!connection || !atoms)
        return;
    const auto pixels = [scale = window.devicePixelRatio()](int points) {
        return static_cast<uint32_t>(std::lround(points * scale));
    };
    const auto id = static_cast<xcb_window_t>(window.winId());
    setCardinals(connection, id, atoms->atom("_GTK_FRAME_EXTENTS"),
                 {pixels(margins.left()), pixels(margins.right()), pixels(margins.top()), pixels(margins.bottom())});
    setCardinals(connection, id, atoms->atom("_COMPTON_SHADOW"), {0});
    xcb_flush(connection);
}

void avoidAnimations(const QWindow &window)
{
    auto *connection = connectionFor(window);
    XConnection *atoms = XConnection::ofThisThread();
    if (!connection || !atoms)
        return;
    const auto id = static_cast<xcb_window_t>(window.winId());
    // KWin can't be told to show a window at once, but to let it slide in instead of what it does else: here by one
    // pixel from below, within a millisecond.
    const std::array<uint32_t, 5> slide{0, 3, 1, 1, 1};
    const xcb_atom_t slideName = atoms->atom("_KDE_SLIDE");
    xcb_change_property(connection, XCB_PROP_MODE_REPLACE, id, slideName, slideName, 32, slide.size(), slide.data());
    setCardinals(connection, id, atoms->atom("_KDE_NET_WM_SKIP_CLOSE_ANIMATION"), {1});
    xcb_flush(connection);
}

void setInputRegion(const QWindow &window, const QRegion &region)
{
    auto *connection = connectionFor(window);
    if (!connection)
        return;
    const double scale = window.devicePixelRatio();
    std::vector<xcb_rectangle_t> rectangles;
    for (const QRect &rect : region) {
        const auto left = std::lround(rect.x() * scale);
        const auto top = std::lround(rect.y() * scale);
        const auto right = std::lround((rect.x() + rect.width()) * scale);
        const auto bottom = std::lround((rect.y() + rect.height()) * scale);
        rectangles.push_back({static_cast<int16_t>(left), static_cast<int16_t>(top),
                              static_cast<uint16_t>(right - left), static_cast<uint16_t>(bottom - top)});
    }
    xcb_shape_rectangles(connection, XCB_SHAPE_SO_SET, XCB_SHAPE_SK_INPUT, XCB_CLIP_ORDERING_UNSORTED,
                         static_cast<xcb_window_t>(window.winId()), 0, 0, static_cast<uint32_t>(rectangles.size()),
                         rectangles.data());
    xcb_flush(connection);
}

}
