#include "Frames/PointerPicture.h"

#include <QPainter>

#include <xcb/xfixes.h>

#include <algorithm>

namespace duzedi {

PointerPicture PointerPicture::current(XConnection &x)
{
    // The server refuses the extension to a client that has not named its version.
    xcb_discard_reply(x, xcb_xfixes_query_version(x, 5, 0).sequence);
    const XReply<xcb_xfixes_get_cursor_image_reply_t> reply(
        xcb_xfixes_get_cursor_image_reply(x, xcb_xfixes_get_cursor_image(x), nullptr));
    if (!reply)
        return {};
    QImage image(reply->width, reply->height, QImage::Format_ARGB32_Premultiplied);
    if (!image.isNull())
        std::copy_n(xcb_xfixes_get_cursor_image_cursor_image(reply.get()), reply->width * reply->height,
                    reinterpret_cast<std::uint32_t *>(image.bits()));
    return {image, QPoint(reply->x - reply->xhot, reply->y - reply->yhot), reply->cursor_serial};
}

void PointerPicture::paintOn(QImage &picture, QPoint origin) const
{
    if (!image.isNull() && pixels().intersects({origin, picture.size()}))
        QPainter(&picture).drawImage(corner - origin, image);
}

}
