#pragma once

#include "Hotkeys/HeldKeys.h"
#include "Hotkeys/KeyChord.h"
#include "Hotkeys/ModifierMasks.h"

#include <QObject>

#include <functional>
#include <memory>
#include <optional>
#include <set>
#include <vector>

#include <xcb/xcb.h>

class QSocketNotifier;

namespace duzedi {

/// Grabs keys on an X connection of its own, so that it sleeps until one of them is pressed.
class KeyGrabber : public QObject {
    Q_OBJECT

public:
    explicit KeyGrabber(std::function<void(const KeyChord &)> onPressed);
    ~KeyGrabber() override;

    [[nodiscard]] bool isConnected() const;

    /// Tells for each chord whether it is ours now; another program may have it. One round trip for all.
    /// One that isn't ours is to be ungrabbed as well: we may have it in some states of the lock keys.
    std::vector<bool> grab(const std::vector<KeyChord> &chords);
    void ungrab(const KeyChord &chord);

    // Keys that came to a window of ours, which then holds the keyboard.
    [[nodiscard]] std::optional<KeyChord> chordOf(const xcb_key_press_event_t &event) const;
    void windowKeyPressed(const xcb_key_press_event_t &event);
    void windowKeyReleased(const xcb_key_release_event_t &event);

private:
    struct Disconnect {
        void operator()(xcb_connection_t *connection) const { xcb_disconnect(connection); }
    };

    void handleEvents();
    void handleEvent(const xcb_generic_event_t &event);
    void pressed(const xcb_key_press_event_t &event);
    void settle();
    void watchReleases(bool watch);
    void followMapping();

    std::unique_ptr<xcb_connection_t, Disconnect> m_connection;
    std::function<void(const KeyChord &)> m_onPressed;
    QSocketNotifier *m_notifier = nullptr;
    xcb_window_t m_root = XCB_NONE;
    std::uint8_t m_inputExtension = 0;
    ModifierMasks m_masks;
    std::set<KeyChord> m_chords;
    HeldKeys m_heldKeys;
    bool m_watchesReleases = false;
    bool m_unsettled = false;
    bool m_mappingChanged = false;
};

}
