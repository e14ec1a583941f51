#include "Hotkeys/HotkeyRegistry.h"

#include "Hotkeys/HotkeyKeyMap.h"
#include "Hotkeys/KeyGrabber.h"

#include <QApplication>

#include <utility>

namespace duzedi {

HotkeyHandle::HotkeyHandle(HotkeyRegistry *registry, int id)
    : m_registry(registry)
    , m_id(id)
{
}

HotkeyHandle::HotkeyHandle(HotkeyHandle &&other) noexcept
    : m_registry(std::exchange(other.m_registry, nullptr))
    , m_id(std::exchange(other.m_id, 0))
{
}

HotkeyHandle &HotkeyHandle::operator=(HotkeyHandle &&other) noexcept
{
    HotkeyHandle taken(std::move(other)); // dies with what this one held
    std::swap(m_registry, taken.m_registry);
    std::swap(m_id, taken.m_id);
    return *this;
}

HotkeyHandle::~HotkeyHandle()
{
    if (m_registry)
        m_registry->remove(m_id);
}

HotkeyRegistry::HotkeyRegistry(QObject *parent)
    : QObject(parent)
    , m_grabber(std::make_unique<KeyGrabber>())
{
    QCoreApplication::instance()->installNativeEventFilter(this);
}

HotkeyRegistry::~HotkeyRegistry() = default;

HotkeyRegistry::Result HotkeyRegistry::add(const HotkeyConfiguration &hotkey, std::function<void()> onPressed)
{
    return std::move(add({Request{hotkey, std::move(onPressed)}}).front());
}

std::vector<HotkeyRegistry::Result> HotkeyRegistry::add(std::vector<Request> requests)
{
    std::vector<Result> results;
    std::vector<KeyChord> chords;
    std::vector<std::size_t> places; // of the chords among the requests
    results.reserve(requests.size());

    for (Request &request : requests) {
        const auto keyCode = HotkeyKeyMap::keyCode(request.hotkey);
        const auto keycode = keyCode ? HotkeyKeyMap::xKeycode(*keyCode) : std::nullopt;
        if (!keycode) {
            results.push_back(tl::unexpected(HotkeyError::unknownKey));
            continue;
        }
        const KeyChord chord{*keycode, static_cast<std::uint8_t>(request.hotkey.modifiers.rawValue & 0xf)};
        if (!m_grabber->isConnected()) {
            results.push_back(tl::unexpected(HotkeyError::keyboardUnavailable));
        } else if (m_ids.contains(chord)) { // the server would let us grab it again
            results.push_back(tl::unexpected(HotkeyError::alreadyRegistered));
        } else {
            const int id = ++m_lastID;
            m_ids.emplace(chord, id);
            m_registrations.emplace(id, Registration{chord, std::move(request.onPressed)});
            places.push_back(results.size());
            chords.push_back(chord);
            results.push_back(HotkeyHandle(this, id));
        }
    }

    const auto grabbed = m_grabber->grab(chords);
    for (std::size_t i = 0; i < chords.size(); ++i) {
        if (!grabbed[i])
            results[places[i]] = tl::unexpected(HotkeyError::takenByAnotherProgram);
    }
    return results;
}

void HotkeyRegistry::remove(int id)
{
    const auto registration = m_registrations.find(id);
    if (registration == m_registrations.end())
        return;
    m_grabber->ungrab(registration->second.chord);
    m_ids.erase(registration->second.chord);
    m_registrations.erase(registration);
}

bool HotkeyRegistry::nativeEventFilter(const QByteArray &eventType, void *message, qintptr *)
{
    if (eventType != "xcb_generic_event_t")
        return false;
    const auto &event = *static_cast<const xcb_generic_event_t *>(message);
    if (event.response_type == XCB_KEY_PRESS)
        return handlePress(reinterpret_cast<const xcb_key_press_event_t &>(event));
    if (event.response_type == XCB_KEY_RELEASE) {
        const auto &release = reinterpret_cast<const xcb_key_release_event_t &>(event);
        m_lastRelease = {release.detail, release.time};
    } else if (m_grabber->isMappingChange(event)) {
        scheduleMappingCheck();
    }
    return false;
}

/// Answers whether the key was meant for us and not for a window.
bool HotkeyRegistry::handlePress(const xcb_key_press_event_t &event)
{
    const bool isGrabbed = m_grabber->isGrabbed(event);
    // The server makes a release and a press of each repeat, with one time.
    const bool isRepeat = m_lastRelease == Release{event.detail, event.time};
    if (isGrabbed && !isRepeat)
        m_grabber->letGo(event);

    const auto chord = m_grabber->chordOf(event);
    const auto id = chord ? m_ids.find(*chord) : m_ids.end();
    if (id == m_ids.end())
        return isGrabbed;
    const bool belongsToMenu = chord->modifiers == 0 && QApplication::activePopupWidget();
    if (!isGrabbed && (!m_answersWindowKeys || belongsToMenu))
        return false;
    if (!isRepeat)
        report(id->second);
    return true;
}

void HotkeyRegistry::report(int id)
{
    const auto call = [this, id] {
        if (const auto registration = m_registrations.find(id); registration != m_registrations.end()) {
            const auto onPressed = registration->second.onPressed; // outlives a handle that it drops
            onPressed();
        }
    };
    QMetaObject::invokeMethod(this, call, Qt::QueuedConnection);
}

/// One new layout makes many events.
void HotkeyRegistry::scheduleMappingCheck()
{
    if (std::exchange(m_mappingCheckIsScheduled, true))
        return;
    const auto check = [this] {
        m_mappingCheckIsScheduled = false;
        std::vector<KeyChord> chords;
        for (const auto &[chord, id] : m_ids)
            chords.push_back(chord);
        m_grabber->followMapping(chords);
    };
    QMetaObject::invokeMethod(this, check, Qt::QueuedConnection);
}

}
