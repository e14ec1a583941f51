#include "Input/InputOnlyWindow.h"

#include <QByteArray>

#include <xcb/shape.h>
#include <xcb/xcb_cursor.h>

#include <algorithm>
#include <vector>

namespace duzedi {

namespace {

xcb_screen_t *screenOf(xcb_connection_t *x)
{
    return xcb_setup_roots_iterator(xcb_get_setup(x)).data;
}

}

InputOnlyWindow::InputOnlyWindow(xcb_connection_t *connection, std::uint32_t events)
    : m_x(connection)
    , m_window(xcb_generate_id(m_x))
{
    // What nobody takes here would reach the root window, where the wheel changes the workspace on some desktops.
    const std::uint32_t kept = XCB_EVENT_MASK_BUTTON_PRESS | XCB_EVENT_MASK_BUTTON_RELEASE;
    const std::uint32_t values[] = {true, events, kept};
    xcb_create_window(m_x, 0, m_window, screenOf(m_x)->root, 0, 0, 1, 1, 0, XCB_WINDOW_CLASS_INPUT_ONLY,
                      XCB_COPY_FROM_PARENT, XCB_CW_OVERRIDE_REDIRECT | XCB_CW_EVENT_MASK | XCB_CW_DONT_PROPAGATE,
                      values);
}

InputOnlyWindow::~InputOnlyWindow()
{
    xcb_destroy_window(m_x, m_window);
    xcb_flush(m_x);
}

void InputOnlyWindow::setPixels(const QRegion &pixels) const
{
    const QRect frame = pixels.boundingRect();
    const std::uint32_t place[] = {std::uint32_t(frame.x()), std::uint32_t(frame.y()),
                                   std::uint32_t(std::max(frame.width(), 1)),
                                   std::uint32_t(std::max(frame.height(), 1))};
    xcb_configure_window(m_x, m_window,
                         XCB_CONFIG_WINDOW_X | XCB_CONFIG_WINDOW_Y | XCB_CONFIG_WINDOW_WIDTH | XCB_CONFIG_WINDOW_HEIGHT,
                         place);
    std::vector<xcb_rectangle_t> parts;
    for (const QRect &part : pixels.translated(-frame.topLeft())) {
        parts.push_back({std::int16_t(part.x()), std::int16_t(part.y()), std::uint16_t(part.width()),
                         std::uint16_t(part.height())});
    }
    xcb_shape_rectangles(m_x, XCB_SHAPE_SO_SET, XCB_SHAPE_SK_BOUNDING, XCB_CLIP_ORDERING_UNSORTED, m_window, 0, 0,
                         std::uint32_t(parts.size()), parts.data());
    xcb_flush(m_x);
}

void InputOnlyWindow::show() const
{
    const std::uint32_t above = XCB_STACK_MODE_ABOVE;
    xcb_configure_window(m_x, m_window, XCB_CONFIG_WINDOW_STACK_MODE, &above);
    xcb_map_window(m_x, m_window);
    waitForServer(m_x);
}

void InputOnlyWindow::hide() const
{
    xcb_unmap_window(m_x, m_window);
    waitForServer(m_x);
}

void InputOnlyWindow::setCursor(const QByteArray &name) const
{
    xcb_cursor_context_t *theme = nullptr;
    if (xcb_cursor_context_new(m_x, screenOf(m_x), &theme) < 0)
        return;
    const xcb_cursor_t cursor = xcb_cursor_load_cursor(theme, name.constData());
    xcb_change_window_attributes(m_x, m_window, XCB_CW_CURSOR, &cursor);
    if (cursor)
        xcb_free_cursor(m_x, cursor); // the window keeps it
    xcb_flush(m_x);
    xcb_cursor_context_free(theme);
}

}
