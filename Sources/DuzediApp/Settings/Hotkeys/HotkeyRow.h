#pragma once

#include "Settings/Hotkeys/HotkeyRecordTarget.h"

#include <QWidget>

class QLabel;

namespace duzedi {

class GlassIconButton;
class HotkeyFieldButton;
class HotkeyRecorder;
class SettingsContext;

/// Shows one shortcut and lets the user change or remove it.
class HotkeyRow : public QWidget {
    Q_OBJECT

public:
    HotkeyRow(SettingsContext &context, HotkeyRecorder &recorder, const HotkeyRecordTarget &target,
              const QString &symbol);

private:
    void show();

    SettingsContext &m_context;
    HotkeyRecorder &m_recorder;
    HotkeyRecordTarget m_target;
    HotkeyFieldButton *m_field;
    GlassIconButton *m_clear;
    QLabel *m_note; // while this row records
};

}
