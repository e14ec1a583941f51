#include "Glass/GlassSwitch.h"
#include "Settings/Cards/SettingsCards.h"
#include "Settings/Controls/RetentionPicker.h"
#include "Settings/Controls/SettingsLabel.h"
#include "Settings/Controls/SettingsRows.h"
#include "Settings/LibraryUsage.h"
#include "Settings/SettingsCard.h"

#include <QGridLayout>
#include <QLabel>

namespace duzedi {

namespace {

struct PolicyRow {
    L10nKey title;
    bool AppPreferences::*isSaved;
    VisualMemoryRetentionPeriod AppPreferences::*period;
};
constexpr PolicyRow policyRows[] = {
    {L10nKey::settingsPolicyScreenshot, &AppPreferences::saveScreenshotToVisualMemory,
     &AppPreferences::screenshotRetentionPeriod},
    {L10nKey::settingsPolicyLongshot, &AppPreferences::saveLongshotToVisualMemory,
     &AppPreferences::longshotRetentionPeriod},
    {L10nKey::settingsPolicyGif, &AppPreferences::saveGIFToVisualMemory, &AppPreferences::gifRetentionPeriod},
    {L10nKey::settingsPolicyVideo, &AppPreferences::saveVideoToVisualMemory, &AppPreferences::videoRetentionPeriod},
    {L10nKey::settingsPolicyCopiedImage, &AppPreferences::saveClipboardImageToVisualMemory,
     &AppPreferences::clipboardImageRetentionPeriod},
    {L10nKey::settingsPolicyCopiedText, &AppPreferences::saveClipboardTextToVisualMemory,
     &AppPreferences::clipboardTextRetentionPeriod},
};

QLayout *policyTable(SettingsContext &context)
{
    auto *table = new QGridLayout;
    table->setHorizontalSpacing(12);
    table->setVerticalSpacing(10);
    table->setColumnStretch(0, 3);
    table->setColumnStretch(1, 2);
    int column = 0;
    for (const L10nKey title :
         {L10nKey::settingsPolicyType, L10nKey::settingsPolicyAutoSave, L10nKey::settingsPolicyRetention})
        table->addWidget(settingsLabel(title, 11, QFont::DemiBold, GlassTextLevel::secondary), 0, column++);

    int line = 1;
    for (const PolicyRow &row : policyRows) {
        QLabel *title = settingsLabel(row.title);
        SettingsPicker *picker = retentionPicker(context, row.period);
        enableWhile(context, row.isSaved, title, picker);
        table->addWidget(title, line, 0);
        table->addWidget(bareToggle(context, row.title, row.isSaved), line, 1, Qt::AlignLeft | Qt::AlignVCenter);
        table->addWidget(picker, line, 2);
        ++line;
    }
    return table;
}

SettingsPicker *limitPicker(SettingsContext &context)
{
    using Limit = VisualMemoryStorageLimit;
    const auto gigabytes = [](int count) { return [count] { return QStringLiteral("%1GB").arg(count); }; };
    return choiceControl<SettingsPicker, Limit>(context, &AppPreferences::visualMemoryStorageLimit,
                                                {{Limit::oneGB, gigabytes(1)},
                                                 {Limit::threeGB, gigabytes(3)},
                                                 {Limit::fiveGB, gigabytes(5)},
                                                 {Limit::unlimited, L10nKey::settingsUnlimited}});
}

}

SettingsCard *visualMemoryRetentionCard(SettingsContext &context)
{
    auto *card =
        new SettingsCard(L10nKey::settingsVisualMemoryPolicyCard, QStringLiteral("clock.arrow.circlepath"), 16);
    card->add(settingsHint(L10nKey::settingsVisualMemoryPolicyHint));
    card->add(policyTable(context));
    card->add(settingsDivider());
    card->add(settingsRow(settingsLabel(L10nKey::settingsStorageLimit), limitPicker(context)));
    card->add(new LibraryUsage(context));
    card->add(settingsHint(L10nKey::settingsVisualMemoryStorageHint));
    return card;
}

}
