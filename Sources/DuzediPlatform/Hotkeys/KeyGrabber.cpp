#include "Hotkeys/KeyGrabber.h"

#include <QSocketNotifier>

#include <xcb/xinput.h>

#include <cstdlib>

namespace duzedi {

namespace {

struct Free {
    void operator()(void *reply) const { std::free(reply); }
};

template <typename Reply>
using ReplyPointer = std::unique_ptr<Reply, Free>;

std::uint8_t inputExtension(xcb_connection_t *connection)
{
    const xcb_query_extension_reply_t *extension = xcb_get_extension_data(connection, &xcb_input_id);
    if (!extension || !extension->present)
        return 0;
    // From 2.1 on the releases are told while another program holds the keyboard, too.
    const ReplyPointer<xcb_input_xi_query_version_reply_t> version(
        xcb_input_xi_query_version_reply(connection, xcb_input_xi_query_version(connection, 2, 2), nullptr));
    return version ? extension->major_opcode : 0;
}

}

KeyGrabber::KeyGrabber(std::function<void(const KeyChord &)> onPressed)
    : m_connection(xcb_connect(nullptr, nullptr))
    , m_onPressed(std::move(onPressed))
{
    if (!isConnected())
        return;
    m_root = xcb_setup_roots_iterator(xcb_get_setup(m_connection.get())).data->root;
    m_inputExtension = inputExtension(m_connection.get());
    m_masks = ModifierMasks::read(m_connection.get());
    m_notifier = new QSocketNotifier(xcb_get_file_descriptor(m_connection.get()), QSocketNotifier::Read, this);
    connect(m_notifier, &QSocketNotifier::activated, this, &KeyGrabber::handleEvents);
}

KeyGrabber::~KeyGrabber() = default;

bool KeyGrabber::isConnected() const
{
    return xcb_connection_has_error(m_connection.get()) == 0;
}

std::vector<bool> KeyGrabber::grab(const std::vector<KeyChord> &chords)
{
    if (chords.empty())
        return {};
    xcb_connection_t *connection = m_connection.get();
    const auto lockStates = m_masks.lockStates();

    std::vector<xcb_void_cookie_t> cookies;
    cookies.reserve(chords.size() * lockStates.size());
    for (const KeyChord &chord : chords) {
        for (const std::uint16_t locks : lockStates)
            cookies.push_back(xcb_grab_key_checked(connection, 0, m_root, m_masks.mask(chord.modifiers) | locks,
                                                   chord.keycode, XCB_GRAB_MODE_ASYNC, XCB_GRAB_MODE_ASYNC));
    }

    std::vector<bool> results;
    results.reserve(chords.size());
    auto cookie = cookies.cbegin();
    for (const KeyChord &chord : chords) {
        bool isOurs = true;
        for (std::size_t i = 0; i < lockStates.size(); ++i) {
            const ReplyPointer<xcb_generic_error_t> error(xcb_request_check(connection, *cookie++));
            isOurs = isOurs && !error;
        }
        isOurs = isOurs && isConnected();
        m_chords.insert(chord);
        results.push_back(isOurs);
    }
    // Waiting for the answers may have read events, of which the notifier then knows nothing.
    QMetaObject::invokeMethod(this, &KeyGrabber::handleEvents, Qt::QueuedConnection);
    return results;
}

void KeyGrabber::ungrab(const KeyChord &chord)
{
    m_chords.erase(chord);
    for (const std::uint16_t locks : m_masks.lockStates())
        xcb_ungrab_key(m_connection.get(), chord.keycode, m_root, m_masks.mask(chord.modifiers) | locks);
    xcb_flush(m_connection.get());
}

std::optional<KeyChord> KeyGrabber::chordOf(const xcb_key_press_event_t &event) const
{
    const auto modifiers = m_masks.modifiers(event.state);
    return modifiers ? std::optional(KeyChord{event.detail, *modifiers}) : std::nullopt;
}

void KeyGrabber::windowKeyPressed(const xcb_key_press_event_t &event)
{
    pressed(event);
    handleEvents();
}

void KeyGrabber::windowKeyReleased(const xcb_key_release_event_t &event)
{
    m_heldKeys.maybeRelease(event.detail, event.time);
}

void KeyGrabber::handleEvents()
{
    for (;;) {
        while (const ReplyPointer<xcb_generic_event_t> event{xcb_poll_for_event(m_connection.get())})
            handleEvent(*event);
        // Both wait for answers, and may read further events meanwhile.
        if (m_unsettled)
            settle();
        else if (m_mappingChanged)
            followMapping();
        else
            break;
    }

    // The socket of a lost server stays readable for ever.
    if (!isConnected())
        m_notifier->setEnabled(false);
}

void KeyGrabber::handleEvent(const xcb_generic_event_t &event)
{
    switch (event.response_type & 0x7f) {
    case XCB_KEY_PRESS:
        pressed(reinterpret_cast<const xcb_key_press_event_t &>(event));
        break;
    case XCB_KEY_RELEASE: {
        const auto &release = reinterpret_cast<const xcb_key_release_event_t &>(event);
        m_heldKeys.maybeRelease(release.detail, release.time);
        break;
    }
    case XCB_MAPPING_NOTIFY:
        m_mappingChanged = true;
        break;
    case XCB_GE_GENERIC: {
        const auto &generic = reinterpret_cast<const xcb_ge_generic_event_t &>(event);
        if (generic.extension != m_inputExtension || generic.event_type != XCB_INPUT_RAW_KEY_RELEASE)
            break;
        m_heldKeys.release(
            static_cast<std::uint8_t>(reinterpret_cast<const xcb_input_raw_key_release_event_t &>(event).detail));
        watchReleases(!m_heldKeys.isEmpty());
        break;
    }
    default:
        break;
    }
}

void KeyGrabber::pressed(const xcb_key_press_event_t &event)
{
    m_unsettled = true;
    const auto chord = chordOf(event);
    if (m_heldKeys.press(event.detail, event.time) && chord)
        m_onPressed(*chord);
}

/// Gives the keyboard, which a grabbed key takes until it is released, back at once: the handler may open a window
/// that wants it. From then on only the raw events tell of the release.
void KeyGrabber::settle()
{
    m_unsettled = false;
    watchReleases(true);
    xcb_ungrab_keyboard(m_connection.get(), XCB_CURRENT_TIME);
    const ReplyPointer<xcb_query_keymap_reply_t> keymap(
        xcb_query_keymap_reply(m_connection.get(), xcb_query_keymap(m_connection.get()), nullptr));
    m_heldKeys.releaseUnless(
        [&](std::uint8_t keycode) { return keymap && (keymap->keys[keycode / 8] >> (keycode % 8) & 1) != 0; });
    watchReleases(!m_heldKeys.isEmpty());
}

/// Only while one of our keys is held: what else the user types is none of our business, and would wake us.
void KeyGrabber::watchReleases(bool watch)
{
    if (watch == m_watchesReleases || m_inputExtension == 0)
        return;
    m_watchesReleases = watch;
    struct {
        xcb_input_event_mask_t head;
        std::uint32_t mask;
    } selection{{XCB_INPUT_DEVICE_ALL_MASTER, 1}, 0};
    if (watch)
        selection.mask = XCB_INPUT_XI_EVENT_MASK_RAW_KEY_RELEASE;
    xcb_input_xi_select_events(m_connection.get(), m_root, 1, &selection.head);
    xcb_flush(m_connection.get());
}

/// Keycodes stay where they are, but a new layout can move Num Lock, Alt or Super to another modifier.
void KeyGrabber::followMapping()
{
    m_mappingChanged = false;
    const auto masks = ModifierMasks::read(m_connection.get());
    if (masks == m_masks)
        return;
    const std::vector<KeyChord> chords(m_chords.begin(), m_chords.end());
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
