#include "Input/ClickWatch.h"

#include "Screen/ScreenSpace.h"
#include "X11/XConnection.h"

#include <QCursor>
#include <QGuiApplication>
#include <QSocketNotifier>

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

}

ClickWatch::ClickWatch(QObject *parent)
    : QObject(parent)
{
    std::shared_ptr<xcb_connection_t> x(xcb_connect(nullptr, nullptr), &xcb_disconnect);
    const auto *extension =
        xcb_connection_has_error(x.get()) ? nullptr : xcb_get_extension_data(x.get(), &xcb_input_id);
    if (!extension || !extension->present)
        return;
    // From version 2.1 on the events come also while another program holds the pointer.
    const auto version = xcb_input_xi_query_version(x.get(), 2, 2);
    xcb_discard_reply(x.get(), version.sequence);
    const EventMask mask;
    for (auto screen = xcb_setup_roots_iterator(xcb_get_setup(x.get())); screen.rem; xcb_screen_next(&screen))
        xcb_input_xi_select_events(x.get(), screen.data->root, 1, &mask.head);
    xcb_flush(x.get());

    m_connection = std::move(x);
    auto *notifier = new QSocketNotifier(xcb_get_file_descriptor(m_connection.get()), QSocketNotifier::Read, this);
    connect(notifier, &QSocketNotifier::activated, this, [this, notifier] {
        readEvents();
        notifier->setEnabled(!xcb_connection_has_error(m_connection.get()));
    });
}

void ClickWatch::readEvents()
{
    if (!m_connection)
        return;
    while (const XReply<xcb_generic_event_t> event{xcb_poll_for_event(m_connection.get())}) {
        const auto *press = reinterpret_cast<const xcb_input_raw_button_press_event_t *>(event.get());
        if ((event->response_type & 0x7f) != XCB_GE_GENERIC || press->event_type != XCB_INPUT_RAW_BUTTON_PRESS)
            continue;
        const Qt::MouseButton button = buttonOf(press->detail);
        if (button != Qt::NoButton && !QGuiApplication::topLevelAt(QCursor::pos()))
            Q_EMIT pressedElsewhere(globalPointer(), button);
    }
}

}
