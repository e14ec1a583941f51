#include "Frames/ScreenChanges.h"

#include <xcb/damage.h>
#include <xcb/xfixes.h>

#include <span>

namespace duzedi {

ScreenChanges::ScreenChanges(const QRect &region)
    : m_region(region)
    , m_connection(xcb_connect(nullptr, nullptr), &xcb_disconnect)
{
    xcb_connection_t *x = m_connection.get();
    if (xcb_connection_has_error(x))
        return;
    const auto *damage = xcb_get_extension_data(x, &xcb_damage_id);
    const auto *fixes = xcb_get_extension_data(x, &xcb_xfixes_id);
    if (!damage || !damage->present || !fixes || !fixes->present)
        return;
    xcb_discard_reply(x, xcb_damage_query_version(x, 1, 1).sequence);
    xcb_discard_reply(x, xcb_xfixes_query_version(x, 5, 0).sequence);
    m_damage = xcb_generate_id(x);
    m_parts = xcb_generate_id(x);
    xcb_damage_create(x, m_damage, xcb_setup_roots_iterator(xcb_get_setup(x)).data->root,
                      XCB_DAMAGE_REPORT_LEVEL_NON_EMPTY);
    xcb_xfixes_create_region(x, m_parts, 0, nullptr);
    waitForServer(x);
}

QRegion ScreenChanges::take()
{
    if (!m_damage)
        return m_region;
    xcb_connection_t *x = m_connection.get();
    while (const XReply<xcb_generic_event_t> event{xcb_poll_for_event(x)}) { }
    xcb_damage_subtract(x, m_damage, 0, m_parts);
    const auto cookie = xcb_xfixes_fetch_region(x, m_parts);
    const XReply<xcb_xfixes_fetch_region_reply_t> painted(xcb_xfixes_fetch_region_reply(x, cookie, nullptr));
    // What came together with the answer can't be heard of again: the socket is empty by now.
    m_hasMore = XReply<xcb_generic_event_t>(xcb_poll_for_queued_event(x)) != nullptr;
    if (!painted)
        return m_region;
    constexpr int mostParts = 32; // more take longer to be sorted than to be read
    const int count = xcb_xfixes_fetch_region_rectangles_length(painted.get());
    const std::span parts = count > mostParts
        ? std::span<const xcb_rectangle_t>(&painted->extents, 1)
        : std::span<const xcb_rectangle_t>(xcb_xfixes_fetch_region_rectangles(painted.get()), std::size_t(count));
    QRegion changed;
    for (const xcb_rectangle_t &part : parts)
        changed += m_region & QRect(part.x, part.y, part.width, part.height);
    return changed;
}

}
