#include "Windows/NotificationWatch.h"

#include "Windows/TopLevelWindows.h"

#include <algorithm>
#include <chrono>

namespace duzedi {

using namespace std::chrono_literals;

namespace {

constexpr auto timeToSettle = 100ms; // notifications get their place when they are on the screen already

std::vector<QRect> notificationFrames()
{
    XConnection *x = XConnection::ofThisThread();
    if (!x)
        return {};
    std::vector<TopLevelWindow> windows = topLevelWindows(*x);
    std::erase_if(windows, [](const TopLevelWindow &window) { return isOwnWindow(window.client); });
    std::vector<xcb_get_property_cookie_t> cookies;
    for (const TopLevelWindow &window : windows) {
        constexpr std::uint32_t most = 16; // types
        cookies.push_back(
            xcb_get_property(*x, false, window.client, x->atom("_NET_WM_WINDOW_TYPE"), XCB_ATOM_ATOM, 0, most));
    }
    const xcb_atom_t notification = x->atom("_NET_WM_WINDOW_TYPE_NOTIFICATION");
    std::vector<QRect> frames;
    for (std::size_t i = 0; i < windows.size(); ++i) {
        const XReply<xcb_get_property_reply_t> reply(xcb_get_property_reply(*x, cookies[i], nullptr));
        const auto types = values(reply.get());
        if (std::find(types.begin(), types.end(), notification) != types.end())
            frames.push_back(windows[i].pixels);
    }
    x->dropEvents();
    return frames;
}

void selectWindowEvents(xcb_connection_t *x)
{
    const std::uint32_t mask = XCB_EVENT_MASK_SUBSTRUCTURE_NOTIFY;
    for (auto screen = xcb_setup_roots_iterator(xcb_get_setup(x)); screen.rem; xcb_screen_next(&screen))
        xcb_change_window_attributes(x, screen.data->root, XCB_CW_EVENT_MASK, &mask);
}

}

NotificationWatch::NotificationWatch(QObject *parent)
    : QObject(parent)
    , m_events(selectWindowEvents,
               [this](const xcb_generic_event_t &event) {
                   const int type = event.response_type & 0x7f;
                   if (type == XCB_MAP_NOTIFY || type == XCB_UNMAP_NOTIFY)
                       m_settling.start();
               })
    , m_frames(notificationFrames())
{
    m_settling.setSingleShot(true);
    m_settling.setInterval(timeToSettle);
    connect(&m_settling, &QTimer::timeout, this, &NotificationWatch::update);
}

void NotificationWatch::update()
{
    if (std::vector<QRect> frames = notificationFrames(); frames != m_frames) {
        m_frames = std::move(frames);
        Q_EMIT changed();
    }
}

}
