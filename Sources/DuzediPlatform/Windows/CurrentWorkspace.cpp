#include "Windows/CurrentWorkspace.h"

#include "X11/XConnection.h"

namespace duzedi {

std::optional<std::uint32_t> currentWorkspace()
{
    XConnection *x = XConnection::ofThisThread();
    if (!x)
        return std::nullopt;
    const auto cookie = xcb_get_property(*x, 0, x->root(), x->atom("_NET_CURRENT_DESKTOP"), XCB_ATOM_CARDINAL, 0, 1);
    const XReply<xcb_get_property_reply_t> reply(xcb_get_property_reply(*x, cookie, nullptr));
    const auto current = values(reply.get());
    return current.empty() ? std::nullopt : std::optional(current.front());
}

}
