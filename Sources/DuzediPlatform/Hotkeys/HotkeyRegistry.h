#pragma once

#include "Hotkeys/HotkeyConfiguration.h"
#include "Hotkeys/KeyChord.h"

#include <QAbstractNativeEventFilter>
#include <QObject>
#include <QPointer>

#include <tl/expected.hpp>

#include <functional>
#include <map>
#include <memory>
#include <vector>

struct xcb_key_press_event_t;

namespace duzedi {

class HotkeyRegistry;
class KeyGrabber;

DUZEDI_TEXT_ENUM(HotkeyError, unknownKey, alreadyRegistered, takenByAnotherProgram, keyboardUnavailable)

/// Keeps one shortcut registered while it lives. An empty handle holds nothing.
class HotkeyHandle {
public:
    HotkeyHandle() = default;
    HotkeyHandle(HotkeyHandle &&other) noexcept;
    HotkeyHandle &operator=(HotkeyHandle &&other) noexcept;
    ~HotkeyHandle();

    explicit operator bool() const { return m_registry && m_id != 0; }

private:
    friend class HotkeyRegistry;
    HotkeyHandle(HotkeyRegistry *registry, int id);

    QPointer<HotkeyRegistry> m_registry;
    int m_id = 0;
};

/// The shortcuts that this process answers wherever the user is. One instance a process.
///
/// A key reports once however long it is held, whatever the state of the lock keys. While a window of ours holds the
/// keyboard (an overlay, a menu), the keys that reach it are looked up here first, so that the shortcuts go on working;
/// a menu keeps the keys that are pressed without modifiers. No program gets shortcuts while another one holds the
/// keyboard.
class HotkeyRegistry : public QObject, private QAbstractNativeEventFilter {
    Q_OBJECT

public:
    struct Request {
        HotkeyConfiguration hotkey;
        /// Called from the event loop, and never after the handle is gone. May drop the handle.
        std::function<void()> onPressed;
    };
    using Result = tl::expected<HotkeyHandle, HotkeyError>;

    explicit HotkeyRegistry(QObject *parent = nullptr);
    ~HotkeyRegistry() override;

    [[nodiscard]] Result add(const HotkeyConfiguration &hotkey, std::function<void()> onPressed);
    /// Many at once cost no more time than one. The results have the order of the requests.
    [[nodiscard]] std::vector<Result> add(std::vector<Request> requests);

    /// Off while a new shortcut is recorded: a window that holds the keyboard then gets every key itself.
    void setAnswersWindowKeys(bool answers) { m_answersWindowKeys = answers; }

private:
    friend class HotkeyHandle;
    struct Registration {
        KeyChord chord;
        std::function<void()> onPressed;
    };

    void remove(int id);
    bool handlePress(const xcb_key_press_event_t &event);
    void report(int id);
    void scheduleMappingCheck();
    bool nativeEventFilter(const QByteArray &eventType, void *message, qintptr *result) override;

    struct Release {
        std::uint8_t keycode = 0;
        std::uint32_t time = 0; // of the server, in milliseconds
        bool operator==(const Release &) const = default;
    };

    std::unique_ptr<KeyGrabber> m_grabber;
    std::map<int, Registration> m_registrations;
    std::map<KeyChord, int> m_ids;
    int m_lastID = 0;
    Release m_lastRelease;
    bool m_answersWindowKeys = true;
    bool m_mappingCheckIsScheduled = false;
};

}
