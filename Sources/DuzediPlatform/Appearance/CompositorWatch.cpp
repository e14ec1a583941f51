#include "Appearance/CompositorWatch.h"

#include "X11/XEventWatch.h"

#include <QGuiApplication>

#include <xcb/xfixes.h>

namespace duzedi {

namespace {

constexpr const char *compositorSelection = "_NET_WM_CM_S0";

}

bool isCompositingManagerRunning()
{
    XConnection *x = XConnection::ofThisThread();
    if (!x)
        return false;
    const auto cookie = xcb_get_selection_owner(*x, x->atom(compositorSelection));
    const XReply<xcb_get_selection_owner_reply_t> reply(xcb_get_selection_owner_reply(*x, cookie, nullptr));
    return reply && reply->owner != XCB_NONE;
}

CompositorWatch::CompositorWatch(QObject *parent)
    : QObject(parent)
{
    if (QGuiApplication::platformName() != QLatin1String("xcb"))
        return;
    const auto select = [](xcb_connection_t *connection) {
        XConnection *x = XConnection::ofThisThread();
        if (!x)
            return;
        // The extension answers nothing until it has been asked for its version.
        xcb_discard_reply(connection, xcb_xfixes_query_version(connection, 5, 0).sequence);
        xcb_xfixes_select_selection_input(connection, x->root(), x->atom(compositorSelection),
                                          XCB_XFIXES_SELECTION_EVENT_MASK_SET_SELECTION_OWNER
                                              | XCB_XFIXES_SELECTION_EVENT_MASK_SELECTION_WINDOW_DESTROY
                                              | XCB_XFIXES_SELECTION_EVENT_MASK_SELECTION_CLIENT_CLOSE);
    };
    m_events = std::make_unique<XEventWatch>(select, [this](const auto &) { update(); });
    update();
}

CompositorWatch::~CompositorWatch() = default;

void CompositorWatch::update()
{
    const bool running = isCompositingManagerRunning();
    if (running == m_running)
        return;
    m_running = running;
    Q_EMIT changed();
}

}
