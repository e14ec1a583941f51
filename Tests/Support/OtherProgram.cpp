#include "Support/OtherProgram.h"

#include "Support/WaitUntil.h"

#include <algorithm>
#include <memory>
#include <stdexcept>
#include <vector>

#include <xcb/xcb.h>
#include <xcb/xcb_icccm.h>

namespace duzedi::testing {

namespace {

/// One for all windows, or the server would give a new one the number of one that the window manager still knows.
xcb_connection_t *connection()
{
    static const std::unique_ptr<xcb_connection_t, decltype(&xcb_disconnect)> shared(xcb_connect(nullptr, nullptr),
                                                                                     &xcb_disconnect);
    return shared.get();
}

QImage pattern(QSize size, std::uint8_t tint)
{
    QImage image(size, QImage::Format_RGB32);
    for (int y = 0; y < image.height(); ++y) {
        auto *line = reinterpret_cast<QRgb *>(image.scanLine(y));
        for (int x = 0; x < image.width(); ++x)
            line[x] = qRgb(x & 0xff, y & 0xff, tint);
    }
    return image;
}

}

OtherProgram::OtherProgram(Options options)
    : m_connection(connection())
    , m_content(pattern(options.pixels.size(), options.tint))
{
    xcb_connection_t *x = m_connection;
    if (xcb_connection_has_error(x))
        throw std::runtime_error("no X server for another program's window");
    const xcb_screen_t *screen = xcb_setup_roots_iterator(xcb_get_setup(x)).data;
    m_root = screen->root;

    const auto width = static_cast<std::uint16_t>(options.pixels.width());
    const auto height = static_cast<std::uint16_t>(options.pixels.height());
    const xcb_pixmap_t background = xcb_generate_id(x);
    const xcb_gcontext_t context = xcb_generate_id(x);
    xcb_create_pixmap(x, screen->root_depth, background, m_root, width, height);
    xcb_create_gc(x, context, background, 0, nullptr);
    const int rowsAtOnce = std::max(1, 200000 / int(m_content.bytesPerLine())); // a request has a limited size
    for (int y = 0; y < height; y += rowsAtOnce) {
        const int rows = std::min(rowsAtOnce, height - y);
        xcb_put_image(x, XCB_IMAGE_FORMAT_Z_PIXMAP, background, context, width, static_cast<std::uint16_t>(rows), 0,
                      static_cast<std::int16_t>(y), 0, screen->root_depth,
                      static_cast<std::uint32_t>(rows * m_content.bytesPerLine()), m_content.constScanLine(y));
    }

    m_window = xcb_generate_id(x);
    const std::uint32_t values[] = {background, options.unmanaged};
    xcb_create_window(x, XCB_COPY_FROM_PARENT, m_window, m_root, static_cast<std::int16_t>(options.pixels.x()),
                      static_cast<std::int16_t>(options.pixels.y()), width, height, 0, XCB_WINDOW_CLASS_INPUT_OUTPUT,
                      XCB_COPY_FROM_PARENT, XCB_CW_BACK_PIXMAP | XCB_CW_OVERRIDE_REDIRECT, values);

    setText("_NET_WM_NAME", options.title.toUtf8());
    if (!options.name.isEmpty()) {
        const QByteArray name = options.name.toUtf8();
        xcb_icccm_set_wm_class(x, m_window, static_cast<std::uint32_t>(2 * name.size() + 2),
                               (name.toLower() + '\0' + name + '\0').constData());
    }
    if (options.pid)
        setCardinals("_NET_WM_PID", {static_cast<std::uint32_t>(*options.pid)});
    if (options.opacity != 0xffffffff)
        setCardinals("_NET_WM_WINDOW_OPACITY", {options.opacity});
    const std::uint32_t type = atom(("_NET_WM_WINDOW_TYPE_" + options.type.toLatin1()).constData());
    xcb_change_property(x, XCB_PROP_MODE_REPLACE, m_window, atom("_NET_WM_WINDOW_TYPE"), XCB_ATOM_ATOM, 32, 1, &type);
    if (!options.decorated) {
        const std::uint32_t hints[] = {2, 0, 0, 0, 0};
        const xcb_atom_t motif = atom("_MOTIF_WM_HINTS");
        xcb_change_property(x, XCB_PROP_MODE_REPLACE, m_window, motif, motif, 32, 5, hints);
    }
    xcb_size_hints_t place{};
    xcb_icccm_size_hints_set_position(&place, true, options.pixels.x(), options.pixels.y());
    xcb_icccm_set_wm_normal_hints(x, m_window, &place);
    xcb_map_window(x, m_window);

    const bool shown = waitUntil([&] {
        const auto cookie = xcb_get_window_attributes(x, m_window);
        const std::unique_ptr<xcb_get_window_attributes_reply_t, decltype(&std::free)> reply(
            xcb_get_window_attributes_reply(x, cookie, nullptr), &std::free);
        return reply && reply->map_state == XCB_MAP_STATE_VIEWABLE;
    });
    if (!shown)
        throw std::runtime_error("another program's window did not appear");
}

OtherProgram::~OtherProgram()
{
    close();
}

QRect OtherProgram::pixels() const
{
    const auto cookie = xcb_translate_coordinates(m_connection, m_window, m_root, 0, 0);
    const std::unique_ptr<xcb_translate_coordinates_reply_t, decltype(&std::free)> reply(
        xcb_translate_coordinates_reply(m_connection, cookie, nullptr), &std::free);
    return reply ? QRect(QPoint(reply->dst_x, reply->dst_y), m_content.size()) : QRect();
}

void OtherProgram::setCardinals(const char *property, const std::vector<std::uint32_t> &values)
{
    xcb_change_property(m_connection, XCB_PROP_MODE_REPLACE, m_window, atom(property), XCB_ATOM_CARDINAL, 32,
                        static_cast<std::uint32_t>(values.size()), values.data());
    sync();
}

void OtherProgram::raise()
{
    const std::uint32_t above = XCB_STACK_MODE_ABOVE;
    xcb_configure_window(m_connection, m_window, XCB_CONFIG_WINDOW_STACK_MODE, &above);
    sync();
}

void OtherProgram::close()
{
    if (m_window)
        xcb_destroy_window(m_connection, m_window);
    m_window = 0;
    sync();
}

void OtherProgram::setText(const char *property, const QByteArray &text)
{
    xcb_change_property(m_connection, XCB_PROP_MODE_REPLACE, m_window, atom(property), atom("UTF8_STRING"), 8,
                        static_cast<std::uint32_t>(text.size()), text.constData());
    xcb_flush(m_connection);
}

std::uint32_t OtherProgram::atom(const char *name) const
{
    const auto cookie = xcb_intern_atom(m_connection, false, static_cast<std::uint16_t>(qstrlen(name)), name);
    const std::unique_ptr<xcb_intern_atom_reply_t, decltype(&std::free)> reply(
        xcb_intern_atom_reply(m_connection, cookie, nullptr), &std::free);
    return reply ? reply->atom : 0;
}

void OtherProgram::sync() const
{
    (void)atom("PRIMARY");
}

}
