#include "Glass/GlassSwitch.h"
#include "Settings/Cards/SettingsCards.h"
#include "Settings/Controls/SettingsLabel.h"
#include "Settings/Controls/SettingsRows.h"
#include "Settings/Controls/SettingsSlider.h"
#include "Settings/SettingsCard.h"

#include <QGridLayout>
#include <QLabel>

namespace duzedi {

namespace {

struct SliderRow {
    L10nKey title;
    L10nKey valueText; // with a place for the whole number
    double AppPreferences::*field;
    int minimum;
    int maximum;
};

constexpr SliderRow rows[] = {
    {L10nKey::settingsFrameRate, L10nKey::settingsFrameRateValue, &AppPreferences::gifFPS, 10, 30},
    {L10nKey::settingsMaxDuration, L10nKey::settingsDurationValue, &AppPreferences::gifMaxDuration, 5, 120},
};
constexpr int valueWidth = 62;

void addRow(QGridLayout &grid, SettingsContext &context, const SliderRow &row)
{
    const PreferenceField<double> field = row.field;
    auto *slider = new SettingsSlider(row.minimum, row.maximum);
    auto *value = glassLabel({}, 11.5, QFont::Medium, GlassTextLevel::secondary);
    value->setMinimumWidth(valueWidth);
    value->setAlignment(Qt::AlignRight | Qt::AlignVCenter);
    followLanguage(slider, [slider, title = row.title] { slider->setAccessibleName(text(title)); });

    const auto show = [&context, slider, value, field, valueText = row.valueText] {
        const double stored = context.value(field);
        slider->showValue(stored);
        value->setText(LocalizationStore::shared().format(valueText, {static_cast<qint64>(stored)}));
    };
    context.follow(slider, show);
    followLanguage(value, show);
    QObject::connect(slider, &SettingsSlider::chosen, &context,
                     [&context, field](int chosen) { context.choose(field, static_cast<double>(chosen)); });

    const int line = grid.rowCount();
    grid.addWidget(settingsLabel(row.title), line, 0);
    grid.addWidget(slider, line, 1);
    grid.addWidget(value, line, 2);
}

}

SettingsCard *gifCard(SettingsContext &context)
{
    auto *grid = new QGridLayout;
    grid->setHorizontalSpacing(14);
    grid->setVerticalSpacing(14);
    grid->setColumnStretch(0, 2);
    grid->setColumnStretch(1, 5);
    for (const SliderRow &row : rows)
        addRow(*grid, context, row);

    auto *card = new SettingsCard(L10nKey::settingsGifCard, QStringLiteral("record.circle"), 14);
    card->add(grid);
    card->add(toggleRow(context, L10nKey::settingsExportAfterCopy, &AppPreferences::exportAfterCopy));
    return card;
}

}
