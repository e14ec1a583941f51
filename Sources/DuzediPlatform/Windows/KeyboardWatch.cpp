#include "Windows/KeyboardWatch.h"

#include "Windows/TopLevelWindows.h"

#include <QGuiApplication>
#include <QWindow>

#include <utility>

namespace duzedi {

namespace {

void selectRootProperties(xcb_connection_t *x)
{
    const std::uint32_t mask = XCB_EVENT_MASK_PROPERTY_CHANGE;
    for (auto screen = xcb_setup_roots_iterator(xcb_get_setup(x)); screen.rem; xcb_screen_next(&screen))
        xcb_change_window_attributes(x, screen.data->root, XCB_CW_EVENT_MASK, &mask);
}

xcb_atom_t activeWindowAtom()
{
    XConnection *x = XConnection::ofThisThread();
    return x ? x->atom("_NET_ACTIVE_WINDOW") : XCB_NONE;
}

/// The window that the window manager calls active. Without one, the window that gets the keys.
XWindow windowWithKeyboard(XConnection &x)
{
    const auto active = xcb_get_property(x, false, x.root(), activeWindowAtom(), XCB_ATOM_WINDOW, 0, 1);
    const auto focus = xcb_get_input_focus(x);
    const XReply<xcb_get_property_reply_t> property(xcb_get_property_reply(x, active, nullptr));
    const XReply<xcb_get_input_focus_reply_t> focused(xcb_get_input_focus_reply(x, focus, nullptr));
    if (const auto windows = values(property.get()); !windows.empty())
        return windows.front();
    return focused ? focused->focus : XCB_NONE;
}

}

KeyboardWatch::KeyboardWatch(QObject *parent)
    : QObject(parent)
    , m_events(selectRootProperties, [this](const xcb_generic_event_t &event) {
        const bool isProperty = (event.response_type & 0x7f) == XCB_PROPERTY_NOTIFY;
        if (isProperty && reinterpret_cast<const xcb_property_notify_event_t &>(event).atom == activeWindowAtom())
            update();
    })
{
    // Without a window manager only our own windows can tell.
    connect(qGuiApp, &QGuiApplication::focusWindowChanged, this, &KeyboardWatch::update);
    update();
}

void KeyboardWatch::update()
{
    XConnection *x = XConnection::ofThisThread();
    if (!x)
        return;
    const bool isHere = isOwnWindow(windowWithKeyboard(*x));
    if (std::exchange(m_isHere, isHere) != isHere)
        Q_EMIT changed();
}

}
