#include "Input/ScrollWheel.h"

#include <xcb/xtest.h>

namespace duzedi {

bool ScrollWheel::isAvailable(XConnection &x)
{
    return x.has(xcb_test_id);
}

void ScrollWheel::turnDown(XConnection &x, int notches)
{
    constexpr std::uint8_t wheelDown = 5;
    for (int i = 0; i < notches; ++i) {
        for (const std::uint8_t event : {XCB_BUTTON_PRESS, XCB_BUTTON_RELEASE})
            xcb_test_fake_input(x, event, wheelDown, XCB_CURRENT_TIME, XCB_NONE, 0, 0, 0);
    }
    waitForServer(x);
}

PointerState PointerState::current(XConnection &x)
{
    constexpr std::uint16_t locks = XCB_MOD_MASK_LOCK | XCB_MOD_MASK_2; // Caps Lock and Num Lock
    const XReply<xcb_query_pointer_reply_t> reply(xcb_query_pointer_reply(x, xcb_query_pointer(x, x.root()), nullptr));
    if (!reply)
        return {{}, true};
    constexpr std::uint16_t keysAndButtons = 0x1fff; // above them is the keyboard's layout
    return {{reply->root_x, reply->root_y}, (reply->mask & keysAndButtons & ~locks) != 0};
}

void PointerState::moveTo(XConnection &x, QPoint position)
{
    xcb_warp_pointer(x, XCB_NONE, x.root(), 0, 0, 0, 0, std::int16_t(position.x()), std::int16_t(position.y()));
    waitForServer(x);
}

}
