#include "Windows/TopLevelWindows.h"

#include <QGuiApplication>

#include <xcb/shape.h>

#include <algorithm>

namespace duzedi {

namespace {

/// Window managers put a program's window at most this deep into their frame.
constexpr int deepestClient = 3;

std::vector<XWindow> childrenOf(const XReply<xcb_query_tree_reply_t> &tree)
{
    if (!tree)
        return {};
    const XWindow *first = xcb_query_tree_children(tree.get());
    return {first, first + xcb_query_tree_children_length(tree.get())};
}

/// The server's own children of the root: the layer that a compositing manager paints on, the screen saver.
bool belongsToServer(XConnection &x, XWindow window)
{
    return (window & ~xcb_get_setup(x)->resource_id_mask) == 0;
}

/// Looks for the programs' windows inside the frames. A window manager marks them with a property.
void findClients(XConnection &x, std::vector<TopLevelWindow> &windows)
{
    struct Candidate {
        XWindow window;
        std::size_t owner; // index in `windows`
    };
    const xcb_atom_t state = x.atom("WM_STATE");
    std::vector<bool> found(windows.size(), false);
    std::vector<Candidate> level;
    for (std::size_t i = 0; i < windows.size(); ++i)
        level.push_back({windows[i].frame, i});

    for (int depth = 0; depth < deepestClient && !level.empty(); ++depth) {
        std::vector<std::pair<xcb_get_property_cookie_t, xcb_query_tree_cookie_t>> cookies;
        cookies.reserve(level.size());
        for (const Candidate &candidate : level) {
            cookies.emplace_back(xcb_get_property(x, false, candidate.window, state, XCB_ATOM_ANY, 0, 0),
                                 xcb_query_tree(x, candidate.window));
        }
        std::vector<Candidate> next;
        for (std::size_t i = 0; i < level.size(); ++i) {
            const XReply<xcb_get_property_reply_t> mark(xcb_get_property_reply(x, cookies[i].first, nullptr));
            const XReply<xcb_query_tree_reply_t> tree(xcb_query_tree_reply(x, cookies[i].second, nullptr));
            const std::size_t owner = level[i].owner;
            if (mark && mark->type != XCB_ATOM_NONE && !found[owner]) {
                windows[owner].client = level[i].window;
                found[owner] = true;
            }
            for (const XWindow child : childrenOf(tree))
                next.push_back({child, owner});
        }
        std::erase_if(next, [&](const Candidate &candidate) { return found[candidate.owner]; });
        level = std::move(next);
    }
}

}

std::vector<TopLevelWindow> topLevelFrames(XConnection &x)
{
    const auto treeCookie = xcb_query_tree(x, x.root());
    std::vector<XWindow> frames =
        childrenOf(XReply<xcb_query_tree_reply_t>(xcb_query_tree_reply(x, treeCookie, nullptr)));
    std::erase_if(frames, [&](XWindow frame) { return belongsToServer(x, frame); });

    std::vector<std::pair<xcb_get_window_attributes_cookie_t, xcb_get_geometry_cookie_t>> cookies;
    cookies.reserve(frames.size());
    for (const XWindow frame : frames)
        cookies.emplace_back(xcb_get_window_attributes(x, frame), xcb_get_geometry(x, frame));

    std::vector<TopLevelWindow> visible;
    for (std::size_t i = 0; i < frames.size(); ++i) {
        const XReply<xcb_get_window_attributes_reply_t> attributes(
            xcb_get_window_attributes_reply(x, cookies[i].first, nullptr));
        const XReply<xcb_get_geometry_reply_t> geometry(xcb_get_geometry_reply(x, cookies[i].second, nullptr));
        if (!attributes || !geometry || attributes->map_state != XCB_MAP_STATE_VIEWABLE
            || attributes->_class != XCB_WINDOW_CLASS_INPUT_OUTPUT)
            continue;
        const int border = geometry->border_width;
        visible.push_back({frames[i], frames[i],
                           QRect(geometry->x, geometry->y, geometry->width + 2 * border, geometry->height + 2 * border),
                           border, geometry->depth, attributes->visual, attributes->override_redirect != 0});
    }
    return visible;
}

std::vector<TopLevelWindow> topLevelWindows(XConnection &x)
{
    std::vector<TopLevelWindow> windows = topLevelFrames(x);
    findClients(x, windows);
    x.dropEvents();
    return windows;
}

QRegion shapeOf(XConnection &x, const TopLevelWindow &window)
{
    const auto cookie = xcb_shape_get_rectangles(x, window.frame, XCB_SHAPE_SK_BOUNDING);
    const XReply<xcb_shape_get_rectangles_reply_t> shape(xcb_shape_get_rectangles_reply(x, cookie, nullptr));
    if (!shape)
        return {};
    QRegion region;
    const QPoint corner = window.pixels.topLeft() + QPoint(window.border, window.border);
    const xcb_rectangle_t *rectangles = xcb_shape_get_rectangles_rectangles(shape.get());
    for (int i = 0; i < xcb_shape_get_rectangles_rectangles_length(shape.get()); ++i) {
        const xcb_rectangle_t &part = rectangles[i];
        region += QRect(part.x, part.y, part.width, part.height).translated(corner) & window.pixels;
    }
    return region;
}

bool isOwnWindow(XWindow window)
{
    const auto *application = qGuiApp ? qGuiApp->nativeInterface<QNativeInterface::QX11Application>() : nullptr;
    if (!application || !application->connection())
        return false;
    const xcb_setup_t *setup = xcb_get_setup(application->connection());
    return (window & ~setup->resource_id_mask) == setup->resource_id_base;
}

}
