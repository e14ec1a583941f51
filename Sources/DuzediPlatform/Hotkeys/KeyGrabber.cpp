#include "Hotkeys/KeyGrabber.h"

#include <QGuiApplication>

#include <cstdlib>
#include <memory>
#include <string_view>

namespace duzedi {

namespace {

struct Free {
    void operator()(void *reply) const { std::free(reply); }
};

}

KeyGrabber::KeyGrabber()
{
    const auto *x11 = qGuiApp->nativeInterface<QNativeInterface::QX11Application>();
    if (!x11)
        return;
    m_connection = x11->connection();
    m_root = xcb_setup_roots_iterator(xcb_get_setup(m_connection)).data->root;
    m_masks = ModifierMasks::read(m_connection);
    // By name: the extension's own header is not valid C++.
    constexpr std::string_view name = "XKEYBOARD";
    const std::unique_ptr<xcb_query_extension_reply_t, Free> extension(
        xcb_query_extension_reply(m_connection, xcb_query_extension(m_connection, name.size(), name.data()), nullptr));
    if (extension && extension->present)
        m_keyboardEvent = extension->first_event;
}

bool KeyGrabber::isConnected() const
{
    return m_connection && xcb_connection_has_error(m_connection) == 0;
}

std::vector<bool> KeyGrabber::grab(const std::vector<KeyChord> &chords)
{
    const auto lockStates = m_masks.lockStates();
    std::vector<xcb_void_cookie_t> cookies;
    cookies.reserve(chords.size() * lockStates.size());
    for (const KeyChord &chord : chords) {
        for (const std::uint16_t locks : lockStates)
            cookies.push_back(xcb_grab_key_checked(m_connection, 0, m_root, m_masks.mask(chord.modifiers) | locks,
                                                   chord.keycode, XCB_GRAB_MODE_ASYNC, XCB_GRAB_MODE_ASYNC));
    }

    std::vector<bool> results;
    results.reserve(chords.size());
    auto cookie = cookies.cbegin();
    for (std::size_t chord = 0; chord < chords.size(); ++chord) {
        bool isOurs = true;
        for (std::size_t i = 0; i < lockStates.size(); ++i) {
            const std::unique_ptr<xcb_generic_error_t, Free> error(xcb_request_check(m_connection, *cookie++));
            isOurs = isOurs && !error;
        }
        results.push_back(isOurs);
    }
    return results;
}

void KeyGrabber::ungrab(const KeyChord &chord)
{
    for (const std::uint16_t locks : m_masks.lockStates())
        xcb_ungrab_key(m_connection, chord.keycode, m_root, m_masks.mask(chord.modifiers) | locks);
    xcb_flush(m_connection);
}

std::optional<KeyChord> KeyGrabber::chordOf(const xcb_key_press_event_t &event) const
{
    const auto modifiers = m_masks.modifiers(event.state);
    return modifiers ? std::optional(KeyChord{event.detail, *modifiers}) : std::nullopt;
}

void KeyGrabber::letGo(const xcb_key_press_event_t &event)
{
    // With the time of the press this leaves a window alone that has taken the keyboard since.
    xcb_ungrab_keyboard(m_connection, event.time);
    xcb_flush(m_connection);
}

bool KeyGrabber::isMappingChange(const xcb_generic_event_t &event) const
{
    constexpr std::uint8_t newKeyboard = 0;
    constexpr std::uint8_t newMap = 1;
    if (m_keyboardEvent == 0 || event.response_type != m_keyboardEvent)
        return event.response_type == XCB_MAPPING_NOTIFY;
    return event.pad0 == newKeyboard || event.pad0 == newMap; // where each event of the extension has its own type
}

void KeyGrabber::followMapping(const std::vector<KeyChord> &chords)
{
    const auto masks = ModifierMasks::read(m_connection);
    if (masks == m_masks)
        return;
    for (const KeyChord &chord : chords)
        ungrab(chord);
    m_masks = masks;
    const auto results = grab(chords);
    for (std::size_t i = 0; i < chords.size(); ++i) {
        if (!results[i])
            qWarning("After a change of the keyboard layout, another program has the key %d with the modifiers %d.",
                     chords[i].keycode, chords[i].modifiers);
    }
}

}
