#include "X11/XEventWatch.h"

#include <QSocketNotifier>
#include <QTimer>

namespace duzedi {

XEventWatch::XEventWatch(const Select &select, Handle handle)
    : m_connection(xcb_connect(nullptr, nullptr), &xcb_disconnect)
    , m_handle(std::move(handle))
{
    xcb_connection_t *x = m_connection.get();
    if (xcb_connection_has_error(x))
        return;
    select(x);
    // Whoever looks at the state of things now, over another connection, must not do so before the server listens.
    waitForServer(x);
    m_notifier = std::make_unique<QSocketNotifier>(xcb_get_file_descriptor(x), QSocketNotifier::Read);
    QObject::connect(m_notifier.get(), &QSocketNotifier::activated, m_notifier.get(), [this] { readEvents(); });
    QTimer::singleShot(0, m_notifier.get(), [this] { readEvents(); }); // what came together with that answer
}

XEventWatch::~XEventWatch()
{
    m_notifier.reset(); // before its socket closes
}

void XEventWatch::readEvents()
{
    if (!m_notifier)
        return;
    while (const XReply<xcb_generic_event_t> event{xcb_poll_for_event(m_connection.get())})
        m_handle(*event);
    m_notifier->setEnabled(!xcb_connection_has_error(m_connection.get()));
}

}
