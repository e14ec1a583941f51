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

    struct Scene {
        QRect area; // of the root window
        QRegion patch; // where only the windows below are seen; elsewhere the screen as it is
        std::vector<TopLevelWindow> windows;
        bool needsWallpaper = false; // rather no picture than one with a plain ground
    };
    [[nodiscard]] QImage paint(const Scene &scene);
    /// One window on a transparent ground.
    [[nodiscard]] QImage paintAlone(const TopLevelWindow &window);

private:
    struct Canvas {
        QRect area; // in the root window
        xcb_pixmap_t pixmap = 0;
        xcb_render_picture_t picture = 0;
        std::uint8_t depth = 0;
    };
    struct Layer {
        TopLevelWindow window;
        std::uint32_t opacity = 0;
        bool shaped = false;
        QRegion visible; // in the root window
    };

    [[nodiscard]] static bool keepPixels(const std::vector<Layer> &layers);
    [[nodiscard]] std::vector<Layer> layersOf(const std::vector<TopLevelWindow> &windows);
    [[nodiscard]] Canvas makeCanvas(const QRect &area, std::uint8_t depth) const;
    void freeCanvas(const Canvas &canvas) const;
    void clip(const Canvas &canvas, const QRegion &region) const;
    void clipToShape(const Canvas &canvas, const Layer &layer) const;
    void copyScreen(const Canvas &canvas, const QRegion &region) const;
    void paintGround(const Canvas &canvas, xcb_pixmap_t wallpaper);
    void paintLayer(const Canvas &canvas, const Layer &layer);
    [[nodiscard]] const xcb_render_pictforminfo_t *formatOf(xcb_visualid_t visual) const;
    [[nodiscard]] xcb_render_picture_t pictureOf(xcb_drawable_t drawable, xcb_render_pictformat_t format) const;

    XConnection &m_x;
    std::shared_ptr<SharedPixels> m_pixels;
    XReply<xcb_render_query_pict_formats_reply_t> m_formats;
};

}
