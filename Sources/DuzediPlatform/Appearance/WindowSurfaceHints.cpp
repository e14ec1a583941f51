#include "Appearance/WindowSurfaceHints.h"

#include <QGuiApplication>
#include <QWindow>

#include <array>
#include <cmath>
#include <cstdlib>
#include <memory>
#include <string_view>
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

xcb_atom_t atom(xcb_connection_t *connection, std::string_view name)
{
    const std::unique_ptr<xcb_intern_atom_reply_t, decltype(&std::free)> reply(
        xcb_intern_atom_reply(
            connection, xcb_intern_atom(connection, false, static_cast<uint16_t>(name.size()), name.data()), nullptr),
        &std::free);
    return reply ? reply->atom : static_cast<xcb_atom_t>(XCB_ATOM_NONE);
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
    if (!connection)
        return;
    static const xcb_atom_t frameExtents = atom(connection, "_GTK_FRAME_EXTENTS");
    static const xcb_atom_t drawShadow = atom(connection, "_COMPTON_SHADOW");
    const auto pixels = [scale = window.devicePixelRatio()](int points) {
        return static_cast<uint32_t>(std::lround(points * scale));
    };
    const auto id = static_cast<xcb_window_t>(window.winId());
    setCardinals(connection, id, frameExtents,
                 {pixels(margins.left()), pixels(margins.right()), pixels(margins.top()), pixels(margins.bottom())});
    setCardinals(connection, id, drawShadow, {0});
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
