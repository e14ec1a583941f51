#include "Settings/Hotkeys/HotkeyRow.h"

#include "Glass/GlassIconButton.h"
#include "Settings/Controls/SettingsBadge.h"
#include "Settings/Controls/SettingsLabel.h"
#include "Settings/Hotkeys/HotkeyFieldButton.h"
#include "Settings/Hotkeys/HotkeyRecorder.h"
#include "Settings/SettingsContext.h"
#include "Shell/Texts/LocalizationStore.h"

#include <QHBoxLayout>
#include <QLabel>

namespace duzedi {

namespace {

constexpr int rowHeight = 36; // with room for the note, so that the rows below stay where they are

}

HotkeyRow::HotkeyRow(SettingsContext &context, HotkeyRecorder &recorder, const HotkeyRecordTarget &target,
                     const QString &symbol)
    : m_context(context)
    , m_recorder(recorder)
    , m_target(target)
    , m_field(new HotkeyFieldButton)
    , m_clear(new GlassIconButton(QStringLiteral("xmark.circle"), L10nKey::settingsHotkeyClear))
    , m_note(glassLabel({}, 11.5, QFont::Medium, GlassTextLevel::secondary))
{
    m_clear->setTileSize(24);
    m_clear->setSymbolSize(15);
    connect(m_field, &QAbstractButton::clicked, this, [this] { m_recorder.toggle(m_target); });
    connect(m_clear, &QAbstractButton::clicked, this, [this] { m_recorder.clear(m_target); });

    m_note->setWordWrap(true);
    auto *texts = new QVBoxLayout;
    texts->setSpacing(2);
    texts->addWidget(settingsLabel(hotkeyTitle(target)));
    texts->addWidget(m_note);

    auto *row = new QHBoxLayout(this);
    row->setContentsMargins(0, 0, 0, 0);
    row->setSpacing(10);
    row->addWidget(new SettingsBadge(symbol));
    row->addLayout(texts, 1);
    row->addWidget(m_field);
    row->addWidget(m_clear);
    setMinimumHeight(rowHeight);

    context.follow(this, [this] { show(); });
    followLanguage(this, [this] {
        m_field->setToolTip(text(L10nKey::settingsHotkeyTapToRecord));
        m_field->setAccessibleName(text(hotkeyTitle(m_target)));
        show();
    });
    connect(&recorder, &HotkeyRecorder::changed, this, &HotkeyRow::show);
}

void HotkeyRow::show()
{
    const HotkeyConfiguration hotkey = m_context.value<HotkeyConfiguration>(hotkeyField(m_target));
    const bool hasHotkey = !hotkey.normalizedKey().isEmpty();
    const bool isRecording = m_recorder.isRecording(m_target);
    m_field->showHotkey(hasHotkey ? hotkey.displayValue() : QString(), isRecording);
    m_clear->setEnabled(hasHotkey);

    const bool isRefused = !m_recorder.message().isEmpty();
    m_note->setText(isRefused ? m_recorder.message() : text(L10nKey::settingsHotkeyRecordingHint));
    QPalette colors = palette();
    if (isRefused)
        colors.setColor(glassTextRole(GlassTextLevel::secondary), settingsColor(SettingsTint::warning, *this));
    m_note->setPalette(colors);
    m_note->setVisible(isRecording);
}

}
