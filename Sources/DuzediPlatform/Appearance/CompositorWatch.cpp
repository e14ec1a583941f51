#include "Appearance/CompositorWatch.h"

#include <QByteArray>
#include <QGuiApplication>
#include <QSocketNotifier>

#include <cstdlib>

#include <xcb/xcb.h>
#include <xcb/xfixes.h>

namespace duzedi {

namespace {

template <typename T>
using Reply = std::unique_ptr<T, decltype(&std::free)>;

template <typename T>
Reply<T> reply(T *pointer)
{
    return Reply<T>(pointer, &std::free);
}

xcb_window_t rootOf(xcb_connection_t *connection, int screenNumber)
{
    auto screens = xcb_setup_roots_iterator(xcb_get_setup(connection));
    while (screens.rem > 1 && screenNumber-- > 0)
        xcb_screen_next(&screens);
    return screens.data->root;
}

}

void CompositorWatch::Disconnect::operator()(xcb_connection_t *connection) const
{
    xcb_disconnect(connection);
}

CompositorWatch::CompositorWatch(QObject *parent)
    : QObject(parent)
{
    if (QGuiApplication::platformName() != QLatin1String("xcb"))
        return;
    int screenNumber = 0;
    m_connection.reset(xcb_connect(nullptr, &screenNumber));
    auto *connection = m_connection.get();
    if (xcb_connection_has_error(connection))
        return;

    const QByteArray name = "_NET_WM_CM_S" + QByteArray::number(screenNumber);
    const auto atom = reply(xcb_intern_atom_reply(
        connection, xcb_intern_atom(connection, false, static_cast<uint16_t>(name.size()), name.constData()), nullptr));
    if (!atom)
        return;
    m_selection = atom->atom;

    // The extension answers nothing until it has been asked for its version.
    reply(xcb_xfixes_query_version_reply(connection, xcb_xfixes_query_version(connection, 5, 0), nullptr));
    xcb_xfixes_select_selection_input(connection, rootOf(connection, screenNumber), m_selection,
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
    while (reply(xcb_poll_for_event(m_connection.get())))
        any = true;
    if (xcb_connection_has_error(m_connection.get()))
        m_notifier->setEnabled(false);
    else if (any)
        update();
}

void CompositorWatch::update()
{
    auto *connection = m_connection.get();
    const auto owner =
        reply(xcb_get_selection_owner_reply(connection, xcb_get_selection_owner(connection, m_selection), nullptr));
    const bool running = owner && owner->owner != XCB_NONE;
    if (running == m_running)
        return;
    m_running = running;
    Q_EMIT changed();
}

}
