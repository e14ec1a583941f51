#include "Support/DesktopServer.h"

#include <cstdlib>
#include <memory>
#include <stdexcept>
#include <xcb/xcb.h>

namespace duzedi::testing {

namespace {

struct Free {
    void operator()(void *memory) const { std::free(memory); }
};

template <typename Value>
std::unique_ptr<Value, Free> owned(Value *reply)
{
    return std::unique_ptr<Value, Free>(reply);
}

}

DesktopServer::DesktopServer(const QString &display)
    : m_connection(xcb_connect(display.toLatin1().constData(), nullptr))
{
    if (xcb_connection_has_error(m_connection)) {
        xcb_disconnect(m_connection);
        throw std::runtime_error("the virtual desktop can't be reached");
    }
    m_screen = xcb_setup_roots_iterator(xcb_get_setup(m_connection)).data;
}

DesktopServer::~DesktopServer()
{
    xcb_disconnect(m_connection);
}

void DesktopServer::paintBackground(std::uint32_t rgb)
{
    // A pixmap, not only a colour: that is where compositing managers and panels look for the background.
    const xcb_pixmap_t pixmap = xcb_generate_id(m_connection);
    const xcb_gcontext_t pen = xcb_generate_id(m_connection);
    const xcb_rectangle_t all{0, 0, m_screen->width_in_pixels, m_screen->height_in_pixels};
    xcb_set_close_down_mode(m_connection, XCB_CLOSE_DOWN_RETAIN_PERMANENT);
    xcb_create_pixmap(m_connection, m_screen->root_depth, pixmap, m_screen->root, all.width, all.height);
    xcb_create_gc(m_connection, pen, pixmap, XCB_GC_FOREGROUND, &rgb);
    xcb_poly_fill_rectangle(m_connection, pixmap, pen, 1, &all);
    xcb_free_gc(m_connection, pen);
    xcb_change_window_attributes(m_connection, m_screen->root, XCB_CW_BACK_PIXMAP, &pixmap);
    for (const char *name : {"_XROOTPMAP_ID", "ESETROOT_PMAP_ID"})
        xcb_change_property(m_connection, XCB_PROP_MODE_REPLACE, m_screen->root, atom(name), XCB_ATOM_PIXMAP, 32, 1,
                            &pixmap);
    xcb_clear_area(m_connection, 0, m_screen->root, 0, 0, 0, 0);
    owned(xcb_get_input_focus_reply(m_connection, xcb_get_input_focus(m_connection), nullptr));
}

std::uint32_t DesktopServer::atom(const char *name) const
{
    const auto cookie = xcb_intern_atom(m_connection, 0, std::uint16_t(qstrlen(name)), name);
    const auto reply = owned(xcb_intern_atom_reply(m_connection, cookie, nullptr));
    return reply ? reply->atom : xcb_atom_t{XCB_ATOM_NONE};
}

bool DesktopServer::isOwned(const char *selection) const
{
    const auto cookie = xcb_get_selection_owner(m_connection, atom(selection));
    const auto reply = owned(xcb_get_selection_owner_reply(m_connection, cookie, nullptr));
    return reply && reply->owner != XCB_WINDOW_NONE;
}

QByteArray DesktopServer::property(std::uint32_t window, const char *name) const
{
    const auto cookie = xcb_get_property(m_connection, 0, window, atom(name), XCB_ATOM_ANY, 0, 1024);
    const auto reply = owned(xcb_get_property_reply(m_connection, cookie, nullptr));
    return reply ? QByteArray(static_cast<const char *>(xcb_get_property_value(reply.get())),
                              xcb_get_property_value_length(reply.get()))
                 : QByteArray();
}

bool DesktopServer::hasWindowManager() const
{
    // The list of windows comes last when openbox starts; windows shown before that never appear.
    const auto cookie = xcb_get_property(m_connection, 0, m_screen->root, atom("_NET_CLIENT_LIST"), XCB_ATOM_ANY, 0, 0);
    const auto reply = owned(xcb_get_property_reply(m_connection, cookie, nullptr));
    return reply && reply->type != XCB_ATOM_NONE;
}

std::vector<DesktopWindow> DesktopServer::windows() const
{
    std::vector<DesktopWindow> found;
    collectWindows(m_screen->root, found);
    return found;
}

void DesktopServer::collectWindows(std::uint32_t parent, std::vector<DesktopWindow> &found) const
{
    const auto tree = owned(xcb_query_tree_reply(m_connection, xcb_query_tree(m_connection, parent), nullptr));
    for (int index = 0; tree && index < xcb_query_tree_children_length(tree.get()); ++index) {
        const xcb_window_t window = xcb_query_tree_children(tree.get())[index];
        const auto attributes = owned(
            xcb_get_window_attributes_reply(m_connection, xcb_get_window_attributes(m_connection, window), nullptr));
        const auto geometry =
            owned(xcb_get_geometry_reply(m_connection, xcb_get_geometry(m_connection, window), nullptr));
        const auto corner = owned(xcb_translate_coordinates_reply(
            m_connection, xcb_translate_coordinates(m_connection, window, m_screen->root, 0, 0), nullptr));
        if (!attributes || !geometry || !corner || attributes->map_state != XCB_MAP_STATE_VIEWABLE
            || attributes->_class == XCB_WINDOW_CLASS_INPUT_ONLY)
            continue;
        // The window manager's frames have no class; the programs' windows lie inside them.
        const QByteArray program = property(window, "WM_CLASS");
        if (program.isEmpty())
            collectWindows(window, found);
        else
            found.push_back({window, QString::fromUtf8(program.constData()),
                             QString::fromUtf8(property(window, "_NET_WM_NAME")),
                             QRect(corner->dst_x, corner->dst_y, geometry->width, geometry->height)});
    }
}

QImage DesktopServer::screenshot() const
{
    const auto cookie = xcb_get_image(m_connection, XCB_IMAGE_FORMAT_Z_PIXMAP, m_screen->root, 0, 0,
                                      m_screen->width_in_pixels, m_screen->height_in_pixels, ~0U);
    const auto reply = owned(xcb_get_image_reply(m_connection, cookie, nullptr));
    if (!reply)
        throw std::runtime_error("the virtual desktop gives no picture");
    return QImage(xcb_get_image_data(reply.get()), m_screen->width_in_pixels, m_screen->height_in_pixels,
                  QImage::Format_RGB32)
        .copy();
}

}
