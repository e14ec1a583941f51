#include "Screen/WindowBacking.h"

#include "X11/XConnection.h"

#include <chrono>
#include <thread>

#include <xcb/composite.h>

namespace duzedi {

namespace {

constexpr std::chrono::milliseconds timeToPaint{60};

struct Backing {
    std::shared_ptr<xcb_connection_t> connection; // the server forgets the wish when this closes
    std::chrono::steady_clock::time_point since;

    Backing()
        : connection(xcb_connect(nullptr, nullptr), &xcb_disconnect)
        , since(std::chrono::steady_clock::now())
    {
        xcb_connection_t *x = connection.get();
        const auto *extension = xcb_connection_has_error(x) ? nullptr : xcb_get_extension_data(x, &xcb_composite_id);
        if (!extension || !extension->present) {
            connection.reset();
            return;
        }
        xcb_composite_query_version(x, 0, 4);
        for (auto screen = xcb_setup_roots_iterator(xcb_get_setup(x)); screen.rem; xcb_screen_next(&screen)) {
            const auto cookie =
                xcb_composite_redirect_subwindows_checked(x, screen.data->root, XCB_COMPOSITE_REDIRECT_AUTOMATIC);
            const XReply<xcb_generic_error_t> error(xcb_request_check(x, cookie));
        }
    }
};

const Backing &backing()
{
    static const Backing shared;
    return shared;
}

}

bool WindowBacking::start()
{
    return backing().connection != nullptr;
}

bool WindowBacking::settle()
{
    if (!start())
        return false;
    std::this_thread::sleep_until(backing().since + timeToPaint);
    return true;
}

}
