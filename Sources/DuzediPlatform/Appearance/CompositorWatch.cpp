#include "Appearance/CompositorWatch.h"

#include "X11/XConnection.h"

#include <QGuiApplication>
#include <QSocketNotifier>

#include <string>

#include <xcb/xfixes.h>

namespace duzedi {

bool isCompositingManagerRunning()
{
    XConnection *x = XConnection::ofThisThread();
    if (!x)
        return false;
    const auto cookie = xcb_get_selection_owner(*x, x->atom("_NET_WM_CM_S0"));
    const XReply<xcb_get_selection_owner_reply_t> reply(xcb_get_selection_owner_reply(*x, cookie, nullptr));
    return reply && reply->owner != XCB_NONE;
}

void CompositorWatch::Disconnect::operator()(xcb_connection_t *connection) const
{
    xcb_disconnect(connection);
}

CompositorWatch::CompositorWatch(QObject *parent)
    : QObject(parent)
{
    XConnection *x = XConnection::ofThisThread();
    if (!x || QGuiApplication::platformName() != QLatin1String("xcb"))
        return;
    int screenNumber = 0;
    m_connection.reset(xcb_connect(nullptr, &screenNumber));
    auto *connection = m_connection.get();
    if (xcb_connection_has_error(connection))
        return;
    m_selection = x->atom("_NET_WM_CM_S" + std::to_string(screenNumber));

    // The extension answers nothing until it has been asked for its version.
    xcb_discard_reply(connection, xcb_xfixes_query_version(connection, 5, 0).sequence);
    xcb_xfixes_select_selection_input(connection, x->root(), m_selection,
                                      XCB_XFIXES_SELECTION_EVENT_MASK_SET_SELECTION_OWNER
                                          | XCB_XFIXES_SELECTION_EVENT_MASK_SELECTION_WINDOW_DESTROY
                                          | XCB_XFIXES_SELECTION_EVENT_MASK_SELECTION_CLIENT_CLOSE);
    m_notifier = new QSocketNotifier(xcb_get_file_descriptor(connection), QSocketNotifier::Read, this);
    connect(m_notifier, &QSocketNotifier::activated, this, &CompositorWatch::readEvents);
    update();
}

CompositorWatch::~CompositorWatch()
{
    delete m_notifier; // before its socket closes
}

void CompositorWatch::readEvents()
{
    bool any = false;
    while (const XReply<xcb_generic_event_t> event{xcb_poll_for_event(m_connection.get())})
        any = true;
    if (xcb_connection_has_error(m_connection.get()))
        m_notifier->setEnabled(false);
    else if (any)
        update();
}

void CompositorWatch::update()
{
    auto *connection = m_connection.get();
    const XReply<xcb_get_selection_owner_reply_t> owner(
        xcb_get_selection_owner_reply(connection, xcb_get_selection_owner(connection, m_selection), nullptr));
    const bool running = owner && owner->owner != XCB_NONE;
    if (running == m_running)
        return;
    m_running = running;
    Q_EMIT changed();
}

}
