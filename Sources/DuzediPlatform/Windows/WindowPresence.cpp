#include "Windows/WindowPresence.h"

#include "Windows/CurrentWorkspace.h"

#include <QGuiApplication>
#include <QWindow>
#include <private/qtx11extras_p.h>

#include <array>

namespace duzedi {

void floatOnEveryWorkspace(const QWindow &window)
{
    XConnection *x = XConnection::ofThisThread();
    if (!x || !window.handle() || !QX11Info::isPlatformX11())
        return;
    const auto id = static_cast<XWindow>(window.winId());
    constexpr std::uint32_t everyWorkspace = 0xffffffff;
    xcb_change_property(*x, XCB_PROP_MODE_REPLACE, id, x->atom("_NET_WM_DESKTOP"), XCB_ATOM_CARDINAL, 32, 1,
                        &everyWorkspace);
    // Qt adds its own states to these when it shows the window.
    const std::array states{x->atom("_NET_WM_STATE_SKIP_TASKBAR"), x->atom("_NET_WM_STATE_SKIP_PAGER"),
                            x->atom("_KDE_NET_WM_STATE_SKIP_SWITCHER"), x->atom("_NET_WM_STATE_STICKY")};
    xcb_change_property(*x, XCB_PROP_MODE_REPLACE, id, x->atom("_NET_WM_STATE"), XCB_ATOM_ATOM, 32, states.size(),
                        states.data());
    // Another connection than Qt's: the server must have this before Qt maps the window.
    waitForServer(*x);
    x->dropEvents();
}

void detachFromProgram(const QWindow &tool)
{
    if (!tool.handle() || !QX11Info::isPlatformX11())
        return;
    xcb_delete_property(QX11Info::connection(), static_cast<XWindow>(tool.winId()), XCB_ATOM_WM_TRANSIENT_FOR);
}

void moveToCurrentWorkspace(const QWindow &window)
{
    XConnection *x = XConnection::ofThisThread();
    if (!x || !window.handle() || !QX11Info::isPlatformX11())
        return;
    const auto current = currentWorkspace();
    if (!current)
        return;
    xcb_client_message_event_t wish{};
    wish.response_type = XCB_CLIENT_MESSAGE;
    wish.format = 32;
    wish.window = static_cast<XWindow>(window.winId());
    wish.type = x->atom("_NET_WM_DESKTOP");
    wish.data.data32[0] = *current;
    wish.data.data32[1] = 1; // asked by a program
    xcb_send_event(*x, 0, x->root(), XCB_EVENT_MASK_SUBSTRUCTURE_NOTIFY | XCB_EVENT_MASK_SUBSTRUCTURE_REDIRECT,
                   reinterpret_cast<const char *>(&wish));
    xcb_flush(*x);
}

void claimUserAction()
{
    if (!QX11Info::isPlatformX11())
        return;
    const quint32 now = QX11Info::getTimestamp();
    QX11Info::setAppTime(now);
    QX11Info::setAppUserTime(now);
}

bool hasKeyboard(const QWindow &window)
{
    auto *x = XConnection::ofThisThread();
    if (!x || !window.handle() || !QX11Info::isPlatformX11())
        return true;
    const XReply<xcb_get_input_focus_reply_t> reply{xcb_get_input_focus_reply(*x, xcb_get_input_focus(*x), nullptr)};
    return !reply || reply->focus == static_cast<XWindow>(window.winId());
}

void finishPainting()
{
    if (QX11Info::isPlatformX11())
        waitForServer(QX11Info::connection());
}

XWindow outermostWindow(const QWindow &window)
{
    auto *x = XConnection::ofThisThread();
    if (!x || !window.handle() || !QX11Info::isPlatformX11())
        return 0;
    auto outermost = static_cast<XWindow>(window.winId());
    while (true) {
        const XReply<xcb_query_tree_reply_t> tree{xcb_query_tree_reply(*x, xcb_query_tree(*x, outermost), nullptr)};
        if (!tree || tree->parent == tree->root || tree->parent == 0)
            return outermost;
        outermost = tree->parent;
    }
}

bool isOnScreen(XWindow window)
{
    auto *x = XConnection::ofThisThread();
    if (!x || window == 0)
        return false;
    const XReply<xcb_get_window_attributes_reply_t> attributes{
        xcb_get_window_attributes_reply(*x, xcb_get_window_attributes(*x, window), nullptr)};
    return attributes && attributes->map_state == XCB_MAP_STATE_VIEWABLE;
}

}
