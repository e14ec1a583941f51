#pragma once

#include "X11/XConnection.h"

#include <functional>
#include <memory>

class QSocketNotifier;

namespace duzedi {

/// Hears events of the X server that Qt doesn't hand on, over a connection of its own and on this thread.
/// The handler must not delete it.
class XEventWatch {
public:
    /// Asks the server for the wanted events. No event is missed that comes after the constructor.
    using Select = std::function<void(xcb_connection_t *)>;
    using Handle = std::function<void(const xcb_generic_event_t &)>;

    XEventWatch(const Select &select, Handle handle);
    ~XEventWatch();
    XEventWatch(const XEventWatch &) = delete;
    XEventWatch &operator=(const XEventWatch &) = delete;

    /// Handles now what has come, for one who has learnt of its consequences already.
    void readEvents();

private:
    std::shared_ptr<xcb_connection_t> m_connection;
    std::unique_ptr<QSocketNotifier> m_notifier; // null without an X server
    Handle m_handle;
};

}
