#include "Frames/FrameGrabber.h"

#include "Screen/NeverCapturedWindows.h"
#include "Screen/OutdatedPlaces.h"

#include <xcb/shape.h>

#include <algorithm>

namespace duzedi {

namespace {

/// Whether a window that must not be seen covers a part of the area. Every frame asks: all questions travel together.
bool isCovered(XConnection &x, const QRect &area)
{
    struct Questions {
        xcb_get_window_attributes_cookie_t state;
        xcb_translate_coordinates_cookie_t corner;
        xcb_shape_get_rectangles_cookie_t shape;
    };
    std::vector<Questions> questions;
    for (const XWindow window : NeverCapturedWindows::windows()) {
        questions.push_back({xcb_get_window_attributes(x, window), xcb_translate_coordinates(x, window, x.root(), 0, 0),
                             xcb_shape_get_rectangles(x, window, XCB_SHAPE_SK_BOUNDING)});
    }
    bool covers = false;
    for (const Questions &question : questions) {
        const XReply<xcb_get_window_attributes_reply_t> state(
            xcb_get_window_attributes_reply(x, question.state, nullptr));
        const XReply<xcb_translate_coordinates_reply_t> corner(
            xcb_translate_coordinates_reply(x, question.corner, nullptr));
        const XReply<xcb_shape_get_rectangles_reply_t> shape(
            xcb_shape_get_rectangles_reply(x, question.shape, nullptr));
        if (!state || !corner || !shape || state->map_state != XCB_MAP_STATE_VIEWABLE)
            continue;
        const xcb_rectangle_t *first = xcb_shape_get_rectangles_rectangles(shape.get());
        covers |= std::any_of(
            first, first + xcb_shape_get_rectangles_rectangles_length(shape.get()), [&](const xcb_rectangle_t &part) {
                return area.intersects({corner->dst_x + part.x, corner->dst_y + part.y, part.width, part.height});
            });
    }
    x.dropEvents();
    return covers;
}

}

FrameGrabber::FrameGrabber(const QRect &region, std::size_t spares, bool onlyColors)
    : m_region(region)
    , m_onlyColors(onlyColors)
    , m_x(ScreenGrabber::seesScreen() ? XConnection::ofThisThread() : nullptr)
{
    if (m_x) {
        const auto bytes = std::size_t(region.width()) * std::size_t(region.height()) * 4;
        m_pixels = std::make_shared<SharedPixels>(m_x->shared(), spares, bytes);
    }
}

tl::expected<QImage, GrabError> FrameGrabber::grab(const QRect &part)
{
    if (!m_x)
        return tl::unexpected(GrabError::noScreen);
    if (!isCovered(*m_x, part) && OutdatedPlaces::in(part).pixels.isEmpty()) {
        if (QImage picture = m_pixels->read({m_x->root(), part, m_x->screen().root_depth, m_onlyColors});
            !picture.isNull())
            return picture;
    }
    return ScreenGrabber::grab(part); // also knows why it can't be had
}

}
