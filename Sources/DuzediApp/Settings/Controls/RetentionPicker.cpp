#include "Settings/Controls/RetentionPicker.h"

#include "Settings/Controls/SettingsRows.h"

namespace duzedi {

SettingsPicker *retentionPicker(SettingsContext &context, VisualMemoryRetentionPeriod AppPreferences::*period)
{
    using Period = VisualMemoryRetentionPeriod;
    return choiceControl<SettingsPicker, Period>(context, period,
                                                 {{Period::oneDay, L10nKey::settingsRetentionOneDay},
                                                  {Period::threeDays, L10nKey::settingsRetentionThreeDays},
                                                  {Period::oneWeek, L10nKey::settingsRetentionOneWeek},
                                                  {Period::oneMonth, L10nKey::settingsRetentionOneMonth},
                                                  {Period::threeMonths, L10nKey::settingsRetentionThreeMonths},
                                                  {Period::sixMonths, L10nKey::settingsRetentionSixMonths},
                                                  {Period::oneYear, L10nKey::settingsRetentionOneYear},
                                                  {Period::unlimited, L10nKey::settingsRetentionUnlimited}});
}

}
