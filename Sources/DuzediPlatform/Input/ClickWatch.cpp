#include "Input/ClickWatch.h"

#include "Input/InputArea.h"
#include "Screen/ScreenSpace.h"

#include <QCursor>
#include <QGuiApplication>

#include <xcb/xinput.h>

namespace duzedi {

namespace {

Qt::MouseButton buttonOf(std::uint32_t detail)
{
    switch (detail) {
    case 1:
        return Qt::LeftButton;
    case 2:
        return Qt::MiddleButton;
    case 3:
        return Qt::RightButton;
    default: // from 4 to 7 notches of the wheel
        return detail > 7 ? Qt::ExtraButton1 : Qt::NoButton;
    }
}

struct EventMask {
    xcb_input_event_mask_t head{XCB_INPUT_DEVICE_ALL_MASTER, 1};
    std::uint32_t bits = XCB_INPUT_XI_EVENT_MASK_RAW_BUTTON_PRESS;
};

void selectPresses(xcb_connection_t *x)
{
    const auto *extension = xcb_get_extension_data(x, &xcb_input_id);
    if (!extension || !extension->present)
        return;
    // From version 2.1 on the events come also while another program holds the pointer.
    xcb_discard_reply(x, xcb_input_xi_query_version(x, 2, 2).sequence);
    const EventMask mask;
    for (auto screen = xcb_setup_roots_iterator(xcb_get_setup(x)); screen.rem; xcb_screen_next(&screen))
        xcb_input_xi_select_events(x, screen.data->root, 1, &mask.head);
}

}

ClickWatch::ClickWatch(QObject *parent)
    : QObject(parent)
    , m_events(selectPresses, [this](const xcb_generic_event_t &event) { handle(event); })
{
}

void ClickWatch::handle(const xcb_generic_event_t &event)
{
    const auto &press = reinterpret_cast<const xcb_input_raw_button_press_event_t &>(event);
    if ((event.response_type & 0x7f) != XCB_GE_GENERIC || press.event_type != XCB_INPUT_RAW_BUTTON_PRESS)
        return;
    const Qt::MouseButton button = buttonOf(press.detail);
    if (button == Qt::NoButton || QGuiApplication::topLevelAt(QCursor::pos()))
        return;
    if (const Point place = globalPointer(); !InputArea::isAnyAt(place))
        Q_EMIT pressedElsewhere(place, button);
}

}
