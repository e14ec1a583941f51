#pragma once

#include "Hotkeys/KeyChord.h"
#include "Hotkeys/ModifierMasks.h"

#include <optional>
#include <vector>

#include <xcb/xcb.h>

namespace duzedi {

/// Takes keys from every window of the desktop, in each state of the lock keys.
///
/// It works on Qt's own connection: a pressed key that is grabbed holds the whole keyboard, against which a window of
/// the same connection can still take it, while one of another connection would be refused.
class KeyGrabber {
public:
    KeyGrabber();

    /// False without an X server.
    [[nodiscard]] bool isConnected() const;

    /// Tells for each chord whether it is ours now; another program may have it. One round trip for all.
    /// One that isn't ours is to be ungrabbed as well: we may have it in some states of the lock keys.
    std::vector<bool> grab(const std::vector<KeyChord> &chords);
    void ungrab(const KeyChord &chord);

    /// Nothing while a modifier is down that no shortcut has.
    [[nodiscard]] std::optional<KeyChord> chordOf(const xcb_key_press_event_t &event) const;
    /// Whether a grab brought the event, and not a window of ours that has the keyboard.
    [[nodiscard]] bool isGrabbed(const xcb_key_press_event_t &event) const { return event.event == m_root; }
    /// Gives the keyboard back, which the pressed key would hold until its release. Not for repeats: those may still
    /// wait in the queue when a window of ours takes the keyboard, and would take it away again.
    void letGo(const xcb_key_press_event_t &event);

    [[nodiscard]] bool isMappingChange(const xcb_generic_event_t &event) const;
    /// Keycodes stay where they are, but a new layout can move Num Lock, Alt or Super to another modifier.
    void followMapping(const std::vector<KeyChord> &chords);

private:
    xcb_connection_t *m_connection = nullptr;
    xcb_window_t m_root = XCB_NONE;
    std::uint8_t m_keyboardEvent = 0; // the type of all events of the keyboard extension
    ModifierMasks m_masks;
};

}
