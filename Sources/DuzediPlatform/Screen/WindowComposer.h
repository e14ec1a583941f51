#pragma once

#include "Screen/SharedPixels.h"
#include "Windows/TopLevelWindows.h"

#include <QRegion>

#include <xcb/render.h>

namespace duzedi {

/// Paints the screen anew from its windows, where some of them must not be seen.
class WindowComposer {
public:
    WindowComposer(XConnection &x, std::shared_ptr<SharedPixels> pixels);

    /// The screen as it is, except for `patch`: there it shows only the given windows.
    [[nodiscard]] QImage paint(const QRect &area, const QRegion &patch, const std::vector<TopLevelWindow> &windows);
    /// One window on a transparent ground.
    [[nodiscard]] QImage paintAlone(const TopLevelWindow &window);

private:
    struct Canvas {
        QRect area; // in the root window
        xcb_pixmap_t pixmap = 0;
        xcb_render_picture_t picture = 0;
        std::uint32_t clip = 0; // XFixes region, in the canvas
        std::uint8_t depth = 0;
    };

    [[nodiscard]] Canvas makeCanvas(const QRect &area, std::uint8_t depth, const QRegion &clip) const;
    void freeCanvas(const Canvas &canvas) const;
    void copyScreen(const Canvas &canvas) const;
    void paintGround(const Canvas &canvas);
    void paintWindow(const Canvas &canvas, const TopLevelWindow &window);
    [[nodiscard]] xcb_pixmap_t wallpaper();
    [[nodiscard]] std::uint32_t opacityOf(const TopLevelWindow &window);
    [[nodiscard]] const xcb_render_pictforminfo_t *formatOf(xcb_visualid_t visual) const;
    [[nodiscard]] xcb_render_picture_t pictureOf(xcb_drawable_t drawable, xcb_render_pictformat_t format) const;

    XConnection &m_x;
    std::shared_ptr<SharedPixels> m_pixels;
    XReply<xcb_render_query_pict_formats_reply_t> m_formats;
};

}
