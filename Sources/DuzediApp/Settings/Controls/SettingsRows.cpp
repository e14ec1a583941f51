#include "Settings/Controls/SettingsRows.h"

#include "Glass/GlassAppearance.h"
#include "Glass/GlassSwitch.h"
#include "Settings/Controls/SettingsLabel.h"

#include <QHBoxLayout>
#include <QLabel>
#include <QPainter>

namespace duzedi {

namespace {

constexpr int rowSpacing = 12;
constexpr int captionSpacing = 8;

class Divider : public QWidget {
    void paintEvent(QPaintEvent *) override { QPainter(this).fillRect(rect(), glassTheme(*this).separator); }
};

GlassSwitch *makeToggle(SettingsContext &context, const std::function<bool()> &isOn,
                        const std::function<void(bool)> &choose)
{
    auto *toggle = new GlassSwitch;
    context.follow(toggle, [toggle, isOn] { toggle->setChecked(isOn()); });
    QObject::connect(toggle, &QAbstractButton::clicked, &context, choose);
    return toggle;
}

GlassSwitch *makeToggle(SettingsContext &context, const PreferenceField<bool> &isOn)
{
    return makeToggle(
        context, [&context, isOn] { return context.value(isOn); },
        [&context, isOn](bool value) { context.choose(isOn, value); });
}

}

GlassSwitch *toggleRow(SettingsContext &context, L10nKey title, const std::function<bool()> &isOn,
                       const std::function<void(bool)> &choose)
{
    GlassSwitch *toggle = makeToggle(context, isOn, choose);
    showText(*toggle, title);
    return toggle;
}

GlassSwitch *toggleRow(SettingsContext &context, L10nKey title, const PreferenceField<bool> &isOn)
{
    GlassSwitch *toggle = makeToggle(context, isOn);
    showText(*toggle, title);
    return toggle;
}

GlassSwitch *bareToggle(SettingsContext &context, L10nKey title, const PreferenceField<bool> &isOn)
{
    GlassSwitch *toggle = makeToggle(context, isOn);
    followLanguage(toggle, [toggle, title] { toggle->setAccessibleName(text(title)); });
    return toggle;
}

QLayout *settingsRow(QWidget *title, QWidget *control)
{
    auto *row = new QHBoxLayout;
    row->setSpacing(rowSpacing);
    row->addWidget(title, 1);
    row->addWidget(control);
    return row;
}

QLayout *captionedRow(L10nKey caption, QWidget *control)
{
    auto *column = new QVBoxLayout;
    column->setSpacing(captionSpacing);
    column->addWidget(settingsLabel(caption, 12, QFont::DemiBold, GlassTextLevel::secondary));
    column->addWidget(control);
    return column;
}

QWidget *settingsDivider()
{
    auto *line = new Divider;
    line->setFixedHeight(1);
    return line;
}

void enableWhile(SettingsContext &context, const PreferenceField<bool> &isOn, QLabel *title, QWidget *control)
{
    context.follow(control, [&context, isOn, title, control] {
        const bool enabled = context.value(isOn);
        title->setForegroundRole(glassTextRole(enabled ? GlassTextLevel::primary : GlassTextLevel::secondary));
        control->setEnabled(enabled);
    });
}

}
