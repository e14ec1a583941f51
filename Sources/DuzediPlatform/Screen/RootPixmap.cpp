#include "Screen/RootPixmap.h"

#include "Screen/SharedPixels.h"

namespace duzedi {

namespace {

XReply<xcb_get_geometry_reply_t> geometryOf(XConnection &x, xcb_drawable_t drawable)
{
    return XReply<xcb_get_geometry_reply_t>(xcb_get_geometry_reply(x, xcb_get_geometry(x, drawable), nullptr));
}

}

xcb_pixmap_t rootPixmap(XConnection &x)
{
    const auto cookie = xcb_get_property(x, false, x.root(), x.atom("_XROOTPMAP_ID"), XCB_ATOM_PIXMAP, 0, 1);
    const auto named = values(XReply<xcb_get_property_reply_t>(xcb_get_property_reply(x, cookie, nullptr)).get());
    if (named.empty())
        return 0;
    // The property outlives the program that painted the pixmap.
    const auto geometry = geometryOf(x, named.front());
    return geometry && geometry->depth == x.screen().root_depth ? named.front() : 0;
}

QImage rootPicture(const QRect &pixels)
{
    XConnection *x = XConnection::ofThisThread();
    const xcb_pixmap_t pixmap = x ? rootPixmap(*x) : 0;
    const auto geometry = pixmap ? geometryOf(*x, pixmap) : nullptr;
    if (!geometry)
        return {};
    const QRect part = pixels & QRect(0, 0, geometry->width, geometry->height);
    if (part.isEmpty())
        return {};
    const auto reader = std::make_shared<SharedPixels>(x->shared());
    return reader->read({.drawable = pixmap, .pixels = part, .depth = geometry->depth}).copy();
}

}
