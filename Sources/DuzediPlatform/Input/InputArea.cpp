#include "Input/InputArea.h"

#include "Screen/ScreenSpace.h"

#include <xcb/shape.h>
#include <xcb/xcb_cursor.h>

#include <vector>

namespace duzedi {

namespace {

Qt::MouseButton buttonOf(xcb_button_t detail)
{
    switch (detail) {
    case XCB_BUTTON_INDEX_1:
        return Qt::LeftButton;
    case XCB_BUTTON_INDEX_2:
        return Qt::MiddleButton;
    case XCB_BUTTON_INDEX_3:
        return Qt::RightButton;
    default:
        return Qt::NoButton;
    }
}

Qt::KeyboardModifiers modifiersOf(std::uint16_t state)
{
    Qt::KeyboardModifiers modifiers;
    modifiers.setFlag(Qt::ShiftModifier, state & XCB_MOD_MASK_SHIFT);
    modifiers.setFlag(Qt::ControlModifier, state & XCB_MOD_MASK_CONTROL);
    modifiers.setFlag(Qt::AltModifier, state & XCB_MOD_MASK_1);
    return modifiers;
}

xcb_screen_t *screenOf(xcb_connection_t *x)
{
    return xcb_setup_roots_iterator(xcb_get_setup(x)).data;
}

XWindow makeWindow(xcb_connection_t *x)
{
    const XWindow window = xcb_generate_id(x);
    const std::uint32_t values[] = {
        true, XCB_EVENT_MASK_BUTTON_PRESS | XCB_EVENT_MASK_BUTTON_RELEASE | XCB_EVENT_MASK_BUTTON_MOTION};
    xcb_create_window(x, 0, window, screenOf(x)->root, 0, 0, 1, 1, 0, XCB_WINDOW_CLASS_INPUT_ONLY, XCB_COPY_FROM_PARENT,
                      XCB_CW_OVERRIDE_REDIRECT | XCB_CW_EVENT_MASK, values);
    return window;
}

}

InputArea::InputArea(QObject *parent)
    : QObject(parent)
    , m_events(
          [this](xcb_connection_t *x) {
              m_x = x;
              m_window = makeWindow(x);
          },
          [this](const xcb_generic_event_t &event) { handle(event); })
{
}

InputArea::~InputArea() = default;

void InputArea::setPixels(const QRegion &pixels)
{
    if (!m_x)
        return;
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

void InputArea::show()
{
    if (!m_x)
        return;
    const std::uint32_t above = XCB_STACK_MODE_ABOVE;
    xcb_configure_window(m_x, m_window, XCB_CONFIG_WINDOW_STACK_MODE, &above);
    xcb_map_window(m_x, m_window);
    waitForServer(m_x);
}

void InputArea::hide()
{
    if (!m_x)
        return;
    xcb_unmap_window(m_x, m_window);
    waitForServer(m_x);
}

void InputArea::setCursor(const QByteArray &name)
{
    xcb_cursor_context_t *theme = nullptr;
    if (!m_x || xcb_cursor_context_new(m_x, screenOf(m_x), &theme) < 0)
        return;
    const xcb_cursor_t cursor = xcb_cursor_load_cursor(theme, name.constData());
    xcb_change_window_attributes(m_x, m_window, XCB_CW_CURSOR, &cursor);
    if (cursor)
        xcb_free_cursor(m_x, cursor); // the window keeps it
    xcb_flush(m_x);
    xcb_cursor_context_free(theme);
}

void InputArea::handle(const xcb_generic_event_t &event)
{
    const int type = event.response_type & 0x7f;
    if (type != XCB_BUTTON_PRESS && type != XCB_BUTTON_RELEASE && type != XCB_MOTION_NOTIFY)
        return;
    // The three kinds have the same layout.
    const auto &mouse = reinterpret_cast<const xcb_button_press_event_t &>(event);
    const Point position = ScreenSpace::current().fromPixels(QPointF(mouse.root_x, mouse.root_y));
    const Qt::KeyboardModifiers modifiers = modifiersOf(mouse.state);
    if (type == XCB_MOTION_NOTIFY) {
        Q_EMIT dragged(position, modifiers);
        return;
    }
    const Qt::MouseButton button = buttonOf(mouse.detail);
    if (button == Qt::NoButton)
        return; // the wheel
    if (type == XCB_BUTTON_PRESS)
        Q_EMIT pressed(position, button, modifiers);
    else
        Q_EMIT released(position, button, modifiers);
}

}
