#include "Settings/Hotkeys/HotkeyRecorder.h"

#include "Hotkeys/HotkeyRegistry.h"
#include "Settings/Hotkeys/HotkeyRefusal.h"
#include "Settings/SettingsContext.h"
#include "Shell/Log/RuntimeLogger.h"
#include "Shell/Texts/LocalizationStore.h"

namespace duzedi {

namespace {

const HotkeyConfiguration escape{QStringLiteral("ESC"), {}};

}

HotkeyRecorder::HotkeyRecorder(SettingsContext &context)
    : m_context(context)
    , m_tap(context.host().hotkeys)
{
    m_tap.onHotkey = [this](const HotkeyConfiguration &hotkey) { take(hotkey); };
    m_tap.onModifierOnly = [this] { refuse(text(L10nKey::settingsHotkeyModifierOnlyInvalid)); };
    m_tap.onUnsupportedKey = [this] { refuse(text(L10nKey::settingsHotkeyUnsupportedKey)); };
    m_tap.onKeysReleased = [this] {
        if (!m_target)
            giveKeyboardBack();
    };
}

HotkeyRecorder::~HotkeyRecorder()
{
    giveKeyboardBack();
}

void HotkeyRecorder::toggle(const HotkeyRecordTarget &target)
{
    if (isRecording(target)) {
        finish();
        return;
    }
    m_target = target;
    m_message.clear();
    if (!m_tap.isRunning())
        m_context.host().setGlobalHotkeysSuspended(true);
    if (!m_tap.start())
        RuntimeLogger::log(QStringLiteral("hotkey recording hears only our own windows reason=keyboardUnavailable"));
    Q_EMIT changed();
}

void HotkeyRecorder::clear(const HotkeyRecordTarget &target)
{
    if (isRecording(target))
        finish();
    m_context.choose<HotkeyConfiguration>(hotkeyField(target), {});
}

void HotkeyRecorder::restoreDefaults()
{
    finish();
    m_context.update([](AppPreferences &preferences) {
        const AppPreferences defaults;
        const auto restore = [&](const HotkeyRecordTarget &target) {
            preferences.*hotkeyField(target) = defaults.*hotkeyField(target);
        };
        for (const auto action : allCases<GlobalHotkeyAction>())
            restore(action);
        for (const auto action : allCases<EditorHotkeyAction>())
            restore(action);
        restore(SelectionFullScreen());
    });
}

void HotkeyRecorder::stop()
{
    finish();
    giveKeyboardBack();
}

void HotkeyRecorder::take(const HotkeyConfiguration &hotkey)
{
    if (!m_target)
        return;
    if (hotkey == escape) {
        finish();
        return;
    }
    if (const auto refusal = hotkeyRefusal(*m_target, hotkey, m_context.host().preferences())) {
        refuse(*refusal);
        return;
    }
    if (std::holds_alternative<GlobalHotkeyAction>(*m_target)) {
        const auto attempt = m_context.host().hotkeys.add(hotkey, [] {});
        if (!attempt && attempt.error() == HotkeyError::takenByAnotherProgram) {
            refuse(reservedHotkeyMessage(hotkey));
            return;
        }
    }
    const HotkeyField field = hotkeyField(*m_target);
    finish();
    m_context.choose<HotkeyConfiguration>(field, hotkey);
}

void HotkeyRecorder::refuse(const QString &reason)
{
    if (!m_target)
        return;
    m_message = reason;
    Q_EMIT changed();
}

void HotkeyRecorder::finish()
{
    m_target.reset();
    m_message.clear();
    if (!m_tap.areKeysDown())
        giveKeyboardBack();
    Q_EMIT changed();
}

void HotkeyRecorder::giveKeyboardBack()
{
    if (!m_tap.isRunning())
        return;
    m_tap.stop();
    m_context.host().setGlobalHotkeysSuspended(false);
}

}
