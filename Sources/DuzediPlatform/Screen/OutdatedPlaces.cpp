#include "Screen/OutdatedPlaces.h"

#include "Appearance/CompositorWatch.h"
#include "Screen/CoveredWindows.h"
#include "X11/XConnection.h"

#include <QWidget>
#include <QWindow>

#include <algorithm>
#include <mutex>
#include <vector>

namespace duzedi {

using namespace std::chrono_literals;

namespace {

using Clock = std::chrono::steady_clock;

constexpr auto timeToVanish = 250ms;
constexpr auto timeToFillHole = 100ms; // for the programs below, which paint themselves anew
constexpr auto timeToMoveFocus = 80ms; // and for the title to be painted and shown
constexpr auto timeToCloseMenu = 400ms; // slow machines need most of it to begin
constexpr auto timeToCloseMenuAtOnce = 30ms; // without a compositing manager

struct Place {
    QRect pixels;
    bool canBePainted = true;
    Clock::time_point focusSettled = {};
    Clock::time_point until;
};

std::mutex mutex;
std::vector<Place> places;

void add(const Place &place)
{
    const std::lock_guard lock(mutex);
    std::erase_if(places, [now = Clock::now()](const Place &old) { return old.until <= now; });
    places.push_back(place);
}

QRect pixelsOf(XConnection &x, XWindow window)
{
    const auto sizeCookie = xcb_get_geometry(x, window);
    const auto placeCookie = xcb_translate_coordinates(x, window, x.root(), 0, 0);
    const XReply<xcb_get_geometry_reply_t> size(xcb_get_geometry_reply(x, sizeCookie, nullptr));
    const XReply<xcb_translate_coordinates_reply_t> place(xcb_translate_coordinates_reply(x, placeCookie, nullptr));
    x.dropEvents();
    return size && place ? QRect(place->dst_x, place->dst_y, size->width, size->height) : QRect();
}

}

void OutdatedPlaces::add(const QWidget &window)
{
    XConnection *x = XConnection::ofThisThread();
    if (!x || !window.windowHandle() || !window.windowHandle()->handle())
        return;
    const auto now = Clock::now();
    // Qt no longer counts a hidden window as the active one.
    const bool hadFocus = !window.isVisible() && !window.testAttribute(Qt::WA_ShowWithoutActivating)
        && window.windowType() != Qt::Popup && window.windowType() != Qt::ToolTip;
    const bool leavesHole = !CoveredWindows::areKeptBelow(window) && !isCompositingManagerRunning();
    duzedi::add({pixelsOf(*x, static_cast<XWindow>(window.windowHandle()->winId())), !leavesHole,
                 hadFocus ? now + timeToMoveFocus : now, now + (leavesHole ? timeToFillHole : timeToVanish)});
}

void OutdatedPlaces::addMenuAtPointer()
{
    XConnection *x = XConnection::ofThisThread();
    if (!x)
        return;
    const XReply<xcb_query_pointer_reply_t> pointer(
        xcb_query_pointer_reply(*x, xcb_query_pointer(*x, x->root()), nullptr));
    constexpr int reach = 100; // a part of the menu is enough
    if (pointer)
        duzedi::add(
            {.pixels = QRect(pointer->root_x - reach, pointer->root_y - reach, 2 * reach, 2 * reach),
             .canBePainted = false,
             .until = Clock::now() + (isCompositingManagerRunning() ? timeToCloseMenu : timeToCloseMenuAtOnce)});
}

OutdatedPlaces::Found OutdatedPlaces::in(const QRect &area)
{
    const std::lock_guard lock(mutex);
    const auto now = Clock::now();
    Found found{{}, true, now, now};
    for (const Place &place : places) {
        if (place.until <= now || !place.pixels.intersects(area))
            continue;
        found.pixels += place.pixels & area;
        found.canBePainted &= place.canBePainted;
        found.focusSettled = std::max(found.focusSettled, place.focusSettled);
        found.until = std::max(found.until, place.until);
    }
    return found;
}

}
