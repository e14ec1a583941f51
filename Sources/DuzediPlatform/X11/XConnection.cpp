#include "X11/XConnection.h"

namespace duzedi {

XConnection::XConnection(std::shared_ptr<xcb_connection_t> connection, xcb_screen_t *screen)
    : m_connection(std::move(connection))
    , m_screen(screen)
{
}

XConnection::~XConnection() = default;

XConnection *XConnection::ofThisThread()
{
    thread_local std::unique_ptr<XConnection> own;
    if (own && xcb_connection_has_error(*own))
        own.reset();
    if (!own) {
        int number = 0;
        std::shared_ptr<xcb_connection_t> connection(xcb_connect(nullptr, &number), &xcb_disconnect);
        if (xcb_connection_has_error(connection.get()))
            return nullptr;
        xcb_screen_iterator_t screens = xcb_setup_roots_iterator(xcb_get_setup(connection.get()));
        for (; number > 0 && screens.rem > 1; --number)
            xcb_screen_next(&screens);
        own.reset(new XConnection(std::move(connection), screens.data));
    }
    return own.get();
}

xcb_atom_t XConnection::atom(const std::string &name)
{
    const auto known = m_atoms.find(name);
    if (known != m_atoms.end())
        return known->second;
    const auto cookie = xcb_intern_atom(*this, false, static_cast<std::uint16_t>(name.size()), name.c_str());
    const XReply<xcb_intern_atom_reply_t> reply(xcb_intern_atom_reply(*this, cookie, nullptr));
    return m_atoms[name] = reply ? reply->atom : xcb_atom_t{XCB_ATOM_NONE};
}

bool XConnection::has(xcb_extension_t &extension) const
{
    const xcb_query_extension_reply_t *data = xcb_get_extension_data(*this, &extension);
    return data && data->present;
}

void XConnection::dropEvents() const
{
    while (const XReply<xcb_generic_event_t> event{xcb_poll_for_event(*this)}) { }
}

void waitForServer(xcb_connection_t *connection)
{
    const auto cookie = xcb_get_input_focus(connection); // any question will do
    const XReply<xcb_get_input_focus_reply_t> answer(xcb_get_input_focus_reply(connection, cookie, nullptr));
}

std::vector<std::uint32_t> values(const xcb_get_property_reply_t *reply)
{
    if (!reply || reply->format != 32)
        return {};
    const auto *first = static_cast<const std::uint32_t *>(xcb_get_property_value(reply));
    return {first, first + xcb_get_property_value_length(reply) / 4};
}

}
