#pragma once

#include <cstdint>
#include <cstdlib>

#include <xcb/xcb.h>

namespace duzedi::testing {

/// A program that has some shortcuts of its own.
class KeyHolder {
public:
    KeyHolder()
        : m_connection(xcb_connect(nullptr, nullptr))
        , m_root(xcb_setup_roots_iterator(xcb_get_setup(m_connection)).data->root)
    {
    }
    KeyHolder(const KeyHolder &) = delete;
    KeyHolder &operator=(const KeyHolder &) = delete;
    ~KeyHolder() { xcb_disconnect(m_connection); }

    /// Whether the key was free, with these modifiers and without any lock.
    bool grab(std::uint8_t keycode, std::uint16_t modifiers)
    {
        auto *error = xcb_request_check(m_connection,
                                        xcb_grab_key_checked(m_connection, 0, m_root, modifiers, keycode,
                                                             XCB_GRAB_MODE_ASYNC, XCB_GRAB_MODE_ASYNC));
        const bool isFree = error == nullptr;
        free(error);
        return isFree;
    }

    /// Whether no one else holds the whole keyboard.
    bool canTakeKeyboard()
    {
        auto *reply = xcb_grab_keyboard_reply(
            m_connection,
            xcb_grab_keyboard(m_connection, 0, m_root, XCB_CURRENT_TIME, XCB_GRAB_MODE_ASYNC, XCB_GRAB_MODE_ASYNC),
            nullptr);
        const bool isFree = reply && reply->status == XCB_GRAB_STATUS_SUCCESS;
        free(reply);
        xcb_ungrab_keyboard(m_connection, XCB_CURRENT_TIME);
        xcb_flush(m_connection);
        return isFree;
    }

private:
    xcb_connection_t *m_connection;
    xcb_window_t m_root;
};

}
