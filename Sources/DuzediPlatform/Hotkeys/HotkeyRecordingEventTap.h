#pragma once

#include "Hotkeys/HotkeyConfiguration.h"

#include <QObject>
#include <QPointer>
#include <QWindow>

#include <functional>
#include <set>

class QKeyEvent;

namespace duzedi {

class HotkeyRegistry;

/// Hears every key, also those that other programs have as shortcuts, while the user presses a new shortcut.
class HotkeyRecordingEventTap : public QObject {
    Q_OBJECT

public:
    explicit HotkeyRecordingEventTap(HotkeyRegistry &registry);
    ~HotkeyRecordingEventTap() override;

    // Set these before the start. Each may call stop().
    std::function<void(const HotkeyConfiguration &)> onHotkey;
    /// Ctrl, Shift or their like was pressed and released alone.
    std::function<void()> onModifierOnly;
    /// The key can't be part of a shortcut. It goes on to its window.
    std::function<void()> onUnsupportedKey;
    /// Of all keys that were pressed since the start, none is down any more.
    std::function<void()> onKeysReleased;

    /// Takes the keyboard for our active window. False when another program has it: then only the keys that reach our
    /// windows are heard.
    bool start();
    void stop();
    [[nodiscard]] bool isRunning() const { return m_isRunning; }
    [[nodiscard]] bool areKeysDown() const { return !m_keysDown.empty(); }

private:
    bool eventFilter(QObject *watched, QEvent *event) override;
    bool keyPressed(const QKeyEvent &event);
    void keyReleased(const QKeyEvent &event);

    HotkeyRegistry &m_registry;
    QPointer<QWindow> m_window; // that has the keyboard for us
    bool m_isRunning = false;
    bool m_onlyModifiersPressed = false;
    std::set<quint32> m_keysDown; // X keycodes
};

}
