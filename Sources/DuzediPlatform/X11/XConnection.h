#pragma once

#include <xcb/xcb.h>

#include <cstdlib>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

namespace duzedi {

using XWindow = xcb_window_t;

struct XFree {
    void operator()(void *reply) const { std::free(reply); }
};
/// What the server answered; null when it answered with an error, as for a window that is gone.
template <typename Reply>
using XReply = std::unique_ptr<Reply, XFree>;

/// A connection to the X server that belongs to one thread, so that no capture waits for Qt's or for another.
class XConnection {
public:
    /// Null without an X server. Opened on first use and closed with the thread.
    static XConnection *ofThisThread();

    XConnection(const XConnection &) = delete;
    XConnection &operator=(const XConnection &) = delete;
    ~XConnection();

    operator xcb_connection_t *() const { return m_connection.get(); }
    /// Outlives this object where something else must still talk to the server, as the memory of an image.
    [[nodiscard]] std::shared_ptr<xcb_connection_t> shared() const { return m_connection; }
    [[nodiscard]] const xcb_screen_t &screen() const { return *m_screen; }
    [[nodiscard]] XWindow root() const { return m_screen->root; }
    [[nodiscard]] xcb_atom_t atom(const std::string &name);
    [[nodiscard]] bool has(xcb_extension_t &extension) const;
    /// Throws away the errors of requests whose failure does not matter; they would pile up.
    void dropEvents() const;

private:
    XConnection(std::shared_ptr<xcb_connection_t> connection, xcb_screen_t *screen);

    std::shared_ptr<xcb_connection_t> m_connection;
    xcb_screen_t *m_screen;
    std::unordered_map<std::string, xcb_atom_t> m_atoms;
};

/// Returns when the server has done all that this connection has asked for. Another one may be ahead of it.
void waitForServer(xcb_connection_t *connection);

/// The 32-bit values of a property, or none.
[[nodiscard]] std::vector<std::uint32_t> values(const xcb_get_property_reply_t *reply);

}
