#include "Screen/WindowComposer.h"

#include "Screen/RootPixmap.h"
#include "Screen/WindowBacking.h"

#include <xcb/composite.h>
#include <xcb/shape.h>
#include <xcb/xcb_renderutil.h>
#include <xcb/xfixes.h>

namespace duzedi {

namespace {

constexpr std::uint32_t fullyOpaque = 0xffffffffu;

xcb_rectangle_t toX(const QRect &rect)
{
    return {static_cast<std::int16_t>(rect.x()), static_cast<std::int16_t>(rect.y()),
            static_cast<std::uint16_t>(rect.width()), static_cast<std::uint16_t>(rect.height())};
}

std::vector<xcb_rectangle_t> toX(const QRegion &region)
{
    std::vector<xcb_rectangle_t> rectangles;
    for (const QRect &rect : region)
        rectangles.push_back(toX(rect));
    return rectangles;
}

}

WindowComposer::WindowComposer(XConnection &x, std::shared_ptr<SharedPixels> pixels)
    : m_x(x)
    , m_pixels(std::move(pixels))
{
    // The server refuses these extensions to a client that has not named its version.
    const auto composite = xcb_composite_query_version(x, 0, 4);
    const auto fixes = xcb_xfixes_query_version(x, 5, 0);
    const auto render = xcb_render_query_version(x, 0, 11);
    const auto formats = xcb_render_query_pict_formats(x);
    xcb_discard_reply(x, composite.sequence);
    xcb_discard_reply(x, fixes.sequence);
    xcb_discard_reply(x, render.sequence);
    m_formats.reset(xcb_render_query_pict_formats_reply(x, formats, nullptr));
}

QImage WindowComposer::paint(const Scene &scene)
{
    std::vector<Layer> layers = layersOf(scene.windows);
    QRegion uncovered = scene.patch;
    for (auto layer = layers.rbegin(); layer != layers.rend(); ++layer) {
        layer->visible = uncovered & layer->window.pixels;
        if (layer->opacity == fullyOpaque && layer->window.depth != 32 && !layer->visible.isEmpty())
            uncovered -= layer->shaped ? shapeOf(m_x, layer->window) : layer->window.pixels;
    }
    const xcb_pixmap_t ground = uncovered.isEmpty() ? 0 : rootPixmap(m_x);
    if (!uncovered.isEmpty() && !ground && scene.needsWallpaper)
        return {};

    std::erase_if(layers, [](const Layer &layer) { return layer.visible.isEmpty(); });
    if (!keepPixels(layers))
        return {};

    const Canvas canvas = makeCanvas(scene.area, m_x.screen().root_depth);
    copyScreen(canvas, QRegion(scene.area) - scene.patch);
    if (!uncovered.isEmpty()) {
        clip(canvas, uncovered);
        paintGround(canvas, ground);
    }
    for (const Layer &layer : layers)
        paintLayer(canvas, layer);
    const QImage image = m_pixels->read({canvas.pixmap, QRect(QPoint(), scene.area.size()), canvas.depth});
    freeCanvas(canvas);
    return image;
}

QImage WindowComposer::paintAlone(const TopLevelWindow &window)
{
    std::vector<Layer> layers = layersOf({window});
    if (!keepPixels(layers))
        return {};
    const QRect whole(QPoint(), window.pixels.size());
    const Canvas canvas = makeCanvas(window.pixels, 32);
    const xcb_rectangle_t rectangle = toX(whole);
    xcb_render_fill_rectangles(m_x, XCB_RENDER_PICT_OP_SRC, canvas.picture, {0, 0, 0, 0}, 1, &rectangle);
    for (Layer &layer : layers) {
        layer.visible = window.pixels;
        layer.opacity = fullyOpaque;
        paintLayer(canvas, layer);
    }
    const QImage image = m_pixels->read({canvas.pixmap, whole, canvas.depth});
    freeCanvas(canvas);
    return image;
}

bool WindowComposer::keepPixels(const std::vector<Layer> &layers)
{
    std::vector<XWindow> frames;
    for (const Layer &layer : layers)
        frames.push_back(layer.window.frame);
    return WindowBacking::settle(frames);
}

std::vector<WindowComposer::Layer> WindowComposer::layersOf(const std::vector<TopLevelWindow> &windows)
{
    const xcb_atom_t opacity = m_x.atom("_NET_WM_WINDOW_OPACITY");
    std::vector<std::pair<xcb_get_property_cookie_t, xcb_shape_query_extents_cookie_t>> cookies;
    cookies.reserve(windows.size());
    for (const TopLevelWindow &window : windows) {
        cookies.emplace_back(xcb_get_property(m_x, false, window.client, opacity, XCB_ATOM_CARDINAL, 0, 1),
                             xcb_shape_query_extents(m_x, window.frame));
    }
    std::vector<Layer> layers;
    for (std::size_t i = 0; i < windows.size(); ++i) {
        const XReply<xcb_get_property_reply_t> given(xcb_get_property_reply(m_x, cookies[i].first, nullptr));
        const XReply<xcb_shape_query_extents_reply_t> shape(
            xcb_shape_query_extents_reply(m_x, cookies[i].second, nullptr));
        const auto numbers = values(given.get());
        if (shape) // else it has just vanished
            layers.push_back(
                {windows[i], numbers.empty() ? fullyOpaque : numbers.front(), shape->bounding_shaped != 0, {}});
    }
    return layers;
}

WindowComposer::Canvas WindowComposer::makeCanvas(const QRect &area, std::uint8_t depth) const
{
    Canvas canvas{area, xcb_generate_id(m_x), 0, depth};
    xcb_create_pixmap(m_x, depth, canvas.pixmap, m_x.root(), static_cast<std::uint16_t>(area.width()),
                      static_cast<std::uint16_t>(area.height()));
    const auto *argb = xcb_render_util_find_standard_format(m_formats.get(), XCB_PICT_STANDARD_ARGB_32);
    canvas.picture = pictureOf(canvas.pixmap, depth == 32 ? argb->id : formatOf(m_x.screen().root_visual)->id);
    return canvas;
}

void WindowComposer::freeCanvas(const Canvas &canvas) const
{
    xcb_render_free_picture(m_x, canvas.picture);
    xcb_free_pixmap(m_x, canvas.pixmap);
    xcb_flush(m_x);
    m_x.dropEvents();
}

void WindowComposer::clip(const Canvas &canvas, const QRegion &region) const
{
    const auto rectangles = toX(region.translated(-canvas.area.topLeft()));
    xcb_render_set_picture_clip_rectangles(m_x, canvas.picture, 0, 0, static_cast<std::uint32_t>(rectangles.size()),
                                           rectangles.data());
}

void WindowComposer::copyScreen(const Canvas &canvas, const QRegion &region) const
{
    const xcb_gcontext_t context = xcb_generate_id(m_x);
    const std::uint32_t values[] = {XCB_SUBWINDOW_MODE_INCLUDE_INFERIORS, 0};
    xcb_create_gc(m_x, context, canvas.pixmap, XCB_GC_SUBWINDOW_MODE | XCB_GC_GRAPHICS_EXPOSURES, values);
    for (const QRect &rect : region) {
        const xcb_rectangle_t from = toX(rect);
        const xcb_rectangle_t to = toX(rect.translated(-canvas.area.topLeft()));
        xcb_copy_area(m_x, m_x.root(), canvas.pixmap, context, from.x, from.y, to.x, to.y, to.width, to.height);
    }
    xcb_free_gc(m_x, context);
}

void WindowComposer::paintGround(const Canvas &canvas, xcb_pixmap_t wallpaper)
{
    const xcb_render_pictformat_t format = formatOf(m_x.screen().root_visual)->id;
    const xcb_rectangle_t area = toX(canvas.area);
    if (wallpaper) {
        const xcb_render_picture_t picture = pictureOf(wallpaper, format);
        const std::uint32_t repeat = XCB_RENDER_REPEAT_NORMAL;
        xcb_render_change_picture(m_x, picture, XCB_RENDER_CP_REPEAT, &repeat);
        xcb_render_composite(m_x, XCB_RENDER_PICT_OP_SRC, picture, 0, canvas.picture, area.x, area.y, 0, 0, 0, 0,
                             area.width, area.height);
        xcb_render_free_picture(m_x, picture);
        return;
    }

    // Nobody can ask for the root's own background. A window beside the screen that shares it can be read, though.
    // It lies a whole number of screens away, so that a pattern starts at the same place.
    const XWindow mirror = xcb_generate_id(m_x);
    const auto width = m_x.screen().width_in_pixels;
    const auto height = m_x.screen().height_in_pixels;
    const std::uint32_t values[] = {XCB_BACK_PIXMAP_PARENT_RELATIVE, true};
    xcb_create_window(m_x, XCB_COPY_FROM_PARENT, mirror, m_x.root(), static_cast<std::int16_t>(-2 * width), 0, width,
                      height, 0, XCB_WINDOW_CLASS_INPUT_OUTPUT, XCB_COPY_FROM_PARENT,
                      XCB_CW_BACK_PIXMAP | XCB_CW_OVERRIDE_REDIRECT, values);
    xcb_composite_redirect_window(m_x, mirror, XCB_COMPOSITE_REDIRECT_AUTOMATIC);
    xcb_map_window(m_x, mirror);
    const xcb_pixmap_t pixmap = xcb_generate_id(m_x);
    xcb_composite_name_window_pixmap(m_x, mirror, pixmap);
    const xcb_render_picture_t picture = pictureOf(pixmap, format);
    xcb_render_composite(m_x, XCB_RENDER_PICT_OP_SRC, picture, 0, canvas.picture, area.x, area.y, 0, 0, 0, 0,
                         area.width, area.height);
    xcb_render_free_picture(m_x, picture);
    xcb_free_pixmap(m_x, pixmap);
    xcb_destroy_window(m_x, mirror);
}

void WindowComposer::paintLayer(const Canvas &canvas, const Layer &layer)
{
    const TopLevelWindow &window = layer.window;
    const auto *format = formatOf(window.visual);
    if (!format)
        return;
    const QPoint corner = window.pixels.topLeft() - canvas.area.topLeft();
    clip(canvas, layer.visible);
    if (layer.shaped)
        clipToShape(canvas, layer);

    const xcb_pixmap_t pixmap = xcb_generate_id(m_x);
    xcb_composite_name_window_pixmap(m_x, window.frame, pixmap);
    const xcb_render_picture_t picture = pictureOf(pixmap, format->id);
    xcb_render_picture_t mask = 0;
    if (layer.opacity != fullyOpaque) {
        mask = xcb_generate_id(m_x);
        xcb_render_create_solid_fill(m_x, mask, {0, 0, 0, static_cast<std::uint16_t>(layer.opacity >> 16)});
    }
    const xcb_rectangle_t area = toX(QRect(corner, window.pixels.size()));
    xcb_render_composite(m_x, XCB_RENDER_PICT_OP_OVER, picture, mask, canvas.picture, 0, 0, 0, 0, area.x, area.y,
                         area.width, area.height);
    if (mask)
        xcb_render_free_picture(m_x, mask);
    xcb_render_free_picture(m_x, picture);
    xcb_free_pixmap(m_x, pixmap);
}

void WindowComposer::clipToShape(const Canvas &canvas, const Layer &layer) const
{
    const auto rectangles = toX(layer.visible.translated(-canvas.area.topLeft()));
    const std::uint32_t visible = xcb_generate_id(m_x);
    const std::uint32_t shape = xcb_generate_id(m_x);
    xcb_xfixes_create_region(m_x, visible, static_cast<std::uint32_t>(rectangles.size()), rectangles.data());
    xcb_xfixes_create_region_from_window(m_x, shape, layer.window.frame, XCB_SHAPE_SK_BOUNDING);
    const QPoint inside =
        layer.window.pixels.topLeft() - canvas.area.topLeft() + QPoint(layer.window.border, layer.window.border);
    xcb_xfixes_translate_region(m_x, shape, static_cast<std::int16_t>(inside.x()),
                                static_cast<std::int16_t>(inside.y()));
    xcb_xfixes_intersect_region(m_x, shape, visible, shape);
    xcb_xfixes_set_picture_clip_region(m_x, canvas.picture, shape, 0, 0);
    xcb_xfixes_destroy_region(m_x, visible);
    xcb_xfixes_destroy_region(m_x, shape);
}

const xcb_render_pictforminfo_t *WindowComposer::formatOf(xcb_visualid_t visual) const
{
    const auto *known = xcb_render_util_find_visual_format(m_formats.get(), visual);
    if (!known)
        return nullptr;
    const xcb_render_pictforminfo_t wanted{.id = known->format};
    return xcb_render_util_find_format(m_formats.get(), XCB_PICT_FORMAT_ID, &wanted, 0);
}

xcb_render_picture_t WindowComposer::pictureOf(xcb_drawable_t drawable, xcb_render_pictformat_t format) const
{
    const xcb_render_picture_t picture = xcb_generate_id(m_x);
    xcb_render_create_picture(m_x, picture, drawable, format, 0, nullptr);
    return picture;
}

}
