#pragma once

#include "Hotkeys/HotkeyRecordingEventTap.h"
#include "Settings/Hotkeys/HotkeyRecordTarget.h"

#include <QObject>

#include <optional>

namespace duzedi {

class SettingsContext;

/// Records a new shortcut by having the user press it. Meanwhile the keyboard is ours alone, and until the keys are up
/// again: a held key would set off what it has just become the shortcut of.
class HotkeyRecorder : public QObject {
    Q_OBJECT

public:
    explicit HotkeyRecorder(SettingsContext &context);
    ~HotkeyRecorder() override;

    [[nodiscard]] bool isRecording(const HotkeyRecordTarget &target) const { return m_target == target; }
    /// Why the last keys couldn't be taken; empty when there is nothing to say.
    [[nodiscard]] const QString &message() const { return m_message; }

    /// Begins to record, or ends it without a new shortcut.
    void toggle(const HotkeyRecordTarget &target);
    void clear(const HotkeyRecordTarget &target);
    void restoreDefaults();
    /// For when the window is left or gone.
    void stop();

Q_SIGNALS:
    void changed();

private:
    void take(const HotkeyConfiguration &hotkey);
    void refuse(const QString &reason);
    void finish();
    void giveKeyboardBack();

    SettingsContext &m_context;
    HotkeyRecordingEventTap m_tap;
    std::optional<HotkeyRecordTarget> m_target;
    QString m_message;
};

}
