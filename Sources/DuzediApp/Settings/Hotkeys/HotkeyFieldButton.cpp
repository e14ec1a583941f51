#include "Settings/Hotkeys/HotkeyFieldButton.h"

#include "Glass/ColorSafety.h"
#include "Glass/GlassAppearance.h"
#include "Glass/GlassControlPainter.h"
#include "Glass/GlassFont.h"
#include "Glass/GlassShape.h"
#include "Settings/Controls/SettingsBadge.h"
#include "Shell/Texts/LocalizationStore.h"

#include <QPainter>
#include <QStyleOptionButton>

#include <algorithm>

namespace duzedi {

namespace {

constexpr int narrowest = 120; // so that most fields are of one width
constexpr int padding = 10;
constexpr int fieldHeight = 28;

}

HotkeyFieldButton::HotkeyFieldButton()
{
    setCheckable(true);
    setFocusPolicy(Qt::TabFocus);
    setAttribute(Qt::WA_Hover);
    setSizePolicy(QSizePolicy::Fixed, QSizePolicy::Fixed);
    setFont(glassFont(12, QFont::DemiBold));
}

void HotkeyFieldButton::showHotkey(const QString &hotkey, bool isRecording)
{
    m_isEmpty = hotkey.isEmpty();
    setChecked(isRecording);
    if (isRecording)
        setText(duzedi::text(L10nKey::settingsHotkeyRecording));
    else
        setText(m_isEmpty ? duzedi::text(L10nKey::settingsHotkeyNone) : hotkey);
}

QSize HotkeyFieldButton::sizeHint() const
{
    return {std::max(narrowest, fontMetrics().horizontalAdvance(text()) + 2 * padding), fieldHeight};
}

void HotkeyFieldButton::paintEvent(QPaintEvent *)
{
    QStyleOptionButton option;
    option.initFrom(this);
    option.state.setFlag(QStyle::State_Sunken, isDown());
    option.state.setFlag(QStyle::State_On, isChecked());
    QPainter painter(this);
    GlassControlPainter(painter, option).button(rect(), GlassControlPainter::State::of(option), false);

    const RuzidizoGlassTheme &theme = glassTheme(*this);
    painter.setPen(isChecked()     ? settingsColor(SettingsTint::accent, *this)
                       : m_isEmpty ? theme.secondaryText
                                   : theme.primaryText);
    painter.drawText(rect().adjusted(0, 0, 0, -1), Qt::AlignCenter | Qt::TextSingleLine, text());
}

}
