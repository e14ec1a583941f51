#include "Hotkeys/HotkeyRecordingEventTap.h"

#include "Hotkeys/HotkeyKeyMap.h"
#include "Hotkeys/HotkeyRegistry.h"

#include <QGuiApplication>
#include <QKeyEvent>

namespace duzedi {

namespace {

bool isModifier(const QKeyEvent &event)
{
    const auto keyCode = HotkeyKeyMap::keyCodeOfX(event.nativeScanCode());
    return keyCode && HotkeyKeyMap::isModifierOnlyKeyCode(*keyCode);
}

/// Calls a copy, since the callback may be replaced while it runs.
template <typename... Arguments>
void call(std::function<void(Arguments...)> callback, Arguments... arguments)
{
    if (callback)
        callback(arguments...);
}

}

HotkeyRecordingEventTap::HotkeyRecordingEventTap(HotkeyRegistry &registry)
    : m_registry(registry)
{
}

HotkeyRecordingEventTap::~HotkeyRecordingEventTap()
{
    stop();
}

bool HotkeyRecordingEventTap::start()
{
    if (!m_isRunning) {
        m_isRunning = true;
        m_onlyModifiersPressed = false;
        m_keysDown.clear();
        m_registry.setAnswersWindowKeys(false);
        qApp->installEventFilter(this);
    }
    if (!m_window) {
        QWindow *window = QGuiApplication::focusWindow();
        if (window && window->setKeyboardGrabEnabled(true))
            m_window = window;
    }
    return m_window != nullptr;
}

void HotkeyRecordingEventTap::stop()
{
    if (!m_isRunning)
        return;
    m_isRunning = false;
    if (m_window)
        m_window->setKeyboardGrabEnabled(false);
    m_window = nullptr;
    qApp->removeEventFilter(this);
    m_registry.setAnswersWindowKeys(true);
}

bool HotkeyRecordingEventTap::eventFilter(QObject *watched, QEvent *event)
{
    // Taking the question whether a key is meant for the focused widget keeps the program's own menu shortcuts quiet.
    if (event->type() == QEvent::ShortcutOverride) {
        event->accept();
        return true;
    }
    // Each key comes to the window first and then to a widget in it.
    if (!watched->isWindowType())
        return false;
    if (event->type() == QEvent::KeyPress)
        return keyPressed(static_cast<const QKeyEvent &>(*event));
    if (event->type() == QEvent::KeyRelease)
        keyReleased(static_cast<const QKeyEvent &>(*event));
    return false;
}

bool HotkeyRecordingEventTap::keyPressed(const QKeyEvent &event)
{
    if (event.isAutoRepeat())
        return true;
    m_keysDown.insert(event.nativeScanCode());
    m_onlyModifiersPressed = isModifier(event);
    if (m_onlyModifiersPressed)
        return true;
    const auto hotkey = HotkeyKeyMap::hotkey(event);
    if (hotkey)
        call<const HotkeyConfiguration &>(onHotkey, *hotkey);
    else
        call(onUnsupportedKey);
    return hotkey.has_value();
}

void HotkeyRecordingEventTap::keyReleased(const QKeyEvent &event)
{
    if (event.isAutoRepeat())
        return;
    const bool wasPressedHere = m_keysDown.erase(event.nativeScanCode()) > 0;
    // A modifier that is let go after a whole combination is no attempt of its own.
    if (m_onlyModifiersPressed && isModifier(event)) {
        m_onlyModifiersPressed = false;
        call(onModifierOnly);
    }
    if (wasPressedHere && m_keysDown.empty())
        call(onKeysReleased);
}

}
