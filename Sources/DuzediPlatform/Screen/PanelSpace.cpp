#include "Screen/PanelSpace.h"

#include "X11/XConnection.h"

#include <QDeadlineTimer>

#include <chrono>

namespace duzedi {

using namespace std::chrono_literals;

namespace {

enum class Edge { left, right, top, bottom };

/// A part of the desktop at one of its edges.
struct Reserved {
    Edge edge;
    QRect pixels;
};

/// What one panel keeps free: the depth at each edge, then from where to where along it.
std::vector<Reserved> reservedBy(const std::vector<std::uint32_t> &strut, const xcb_screen_t &desktop)
{
    constexpr std::size_t length = 12;
    if (strut.size() < length)
        return {};
    constexpr std::uint32_t furthest = 32767; // of the server's coordinates; programs write what they like
    const auto at = [&](std::size_t i) { return static_cast<int>(std::min(strut[i], furthest)); };
    const int width = desktop.width_in_pixels;
    const int height = desktop.height_in_pixels;
    const auto between = [](int left, int top, int right, int bottom) { // the latter two outside
        return QRect(QPoint(left, top), QPoint(right - 1, bottom - 1));
    };
    return {{Edge::left, between(0, at(4), at(0), at(5) + 1)},
            {Edge::right, between(width - at(1), at(6), width, at(7) + 1)},
            {Edge::top, between(at(8), 0, at(9) + 1, at(2))},
            {Edge::bottom, between(at(10), height - at(3), at(11) + 1, height)}};
}

std::vector<Reserved> readReserved()
{
    XConnection *x = XConnection::ofThisThread();
    if (!x)
        return {};
    const auto ask = [x](XWindow window, const char *property) {
        constexpr std::uint32_t most = 4096; // values
        return xcb_get_property(*x, false, window, x->atom(property), XCB_ATOM_ANY, 0, most);
    };
    const auto answer = [x](xcb_get_property_cookie_t cookie) {
        return values(XReply<xcb_get_property_reply_t>(xcb_get_property_reply(*x, cookie, nullptr)).get());
    };
    std::vector<xcb_get_property_cookie_t> cookies;
    for (const XWindow window : answer(ask(x->root(), "_NET_CLIENT_LIST")))
        cookies.push_back(ask(window, "_NET_WM_STRUT_PARTIAL"));
    std::vector<Reserved> all;
    for (const auto cookie : cookies) {
        for (const Reserved &reserved : reservedBy(answer(cookie), x->screen()))
            all.push_back(reserved);
    }
    x->dropEvents();
    return all;
}

QRect without(const Reserved &reserved, QRect screen)
{
    const QRect common = screen & reserved.pixels;
    // One at the far side of another screen would take this one whole.
    if (common.isEmpty() || common == screen)
        return screen;
    switch (reserved.edge) {
    case Edge::left:
        screen.setLeft(common.right() + 1);
        break;
    case Edge::right:
        screen.setRight(common.left() - 1);
        break;
    case Edge::top:
        screen.setTop(common.bottom() + 1);
        break;
    case Edge::bottom:
        screen.setBottom(common.top() - 1);
        break;
    }
    return screen;
}

}

QRect withoutPanels(const QRect &screen)
{
    static std::vector<Reserved> known;
    static QDeadlineTimer expiry(0);
    if (expiry.hasExpired()) {
        known = readReserved();
        expiry = QDeadlineTimer(1s);
    }
    QRect rest = screen;
    for (const Reserved &reserved : known)
        rest = without(reserved, rest);
    return rest;
}

}
