#include "Screen/WindowBacking.h"

#include <xcb/composite.h>

#include <algorithm>
#include <chrono>
#include <map>
#include <mutex>
#include <thread>

namespace duzedi {

using namespace std::chrono_literals;

namespace {

using Clock = std::chrono::steady_clock;

constexpr auto timeToPaint = 100ms;
constexpr auto timeOfUse = 900ms;
constexpr std::uint8_t automatically = XCB_COMPOSITE_REDIRECT_AUTOMATIC; // the server still shows them itself

struct Kept {
    Clock::time_point painted;
    Clock::time_point lastUse;
};

std::mutex mutex;
std::map<XWindow, Kept> kept;

/// The server forgets our wishes when this closes. Null when it can't fulfil them.
xcb_connection_t *connection()
{
    static const auto shared = [] {
        std::shared_ptr<xcb_connection_t> x(xcb_connect(nullptr, nullptr), &xcb_disconnect);
        const auto *extension =
            xcb_connection_has_error(x.get()) ? nullptr : xcb_get_extension_data(x.get(), &xcb_composite_id);
        if (!extension || !extension->present)
            x.reset();
        else
            xcb_discard_reply(x.get(), xcb_composite_query_version(x.get(), 0, 4).sequence);
        return x;
    }();
    return shared.get();
}

/// The window may have vanished meanwhile.
void ignoreErrors(xcb_void_cookie_t request)
{
    xcb_discard_reply(connection(), request.sequence);
}

/// Those of the windows whose pixels the server doesn't keep for somebody already, as for a compositing manager. One
/// that has just started doesn't have them yet.
std::vector<XWindow> withoutPixels(std::vector<XWindow> frames)
{
    std::map<XWindow, std::pair<xcb_pixmap_t, xcb_void_cookie_t>> requests;
    for (const XWindow frame : frames) {
        const xcb_pixmap_t pixels = xcb_generate_id(connection());
        requests[frame] = {pixels, xcb_composite_name_window_pixmap_checked(connection(), frame, pixels)};
    }
    std::erase_if(frames, [&](XWindow frame) {
        const auto [pixels, request] = requests[frame];
        const XReply<xcb_generic_error_t> error(xcb_request_check(connection(), request));
        if (!error)
            xcb_free_pixmap(connection(), pixels);
        return !error;
    });
    return frames;
}

}

void WindowBacking::keep(const std::vector<XWindow> &frames)
{
    if (!connection())
        return;
    const std::lock_guard lock(mutex);
    const auto now = Clock::now();
    std::vector<XWindow> unknown;
    for (const XWindow frame : frames) {
        if (const auto window = kept.find(frame); window != kept.end())
            window->second.lastUse = now;
        else
            unknown.push_back(frame);
    }
    const std::vector<XWindow> forgotten = withoutPixels(std::move(unknown));
    for (const XWindow frame : forgotten) {
        ignoreErrors(xcb_composite_redirect_window_checked(connection(), frame, automatically));
        kept.emplace(frame, Kept{now + timeToPaint, now});
    }
    if (!forgotten.empty())
        waitForServer(connection()); // what follows comes over other connections
}

bool WindowBacking::settle(const std::vector<XWindow> &frames)
{
    if (!connection())
        return false;
    keep(frames);
    Clock::time_point painted;
    {
        const std::lock_guard lock(mutex);
        for (const XWindow frame : frames) {
            if (const auto window = kept.find(frame); window != kept.end())
                painted = std::max(painted, window->second.painted);
        }
    }
    std::this_thread::sleep_until(painted);
    return true;
}

bool WindowBacking::release()
{
    const std::lock_guard lock(mutex);
    const auto now = Clock::now();
    const auto countOfReleased = std::erase_if(kept, [&](const auto &window) {
        const bool isOver = window.second.lastUse + timeOfUse < now;
        if (isOver)
            ignoreErrors(xcb_composite_unredirect_window_checked(connection(), window.first, automatically));
        return isOver;
    });
    if (countOfReleased)
        xcb_flush(connection());
    return !kept.empty();
}

}
