#pragma once

#include "Settings/Controls/SettingsPicker.h"
#include "Settings/SettingsContext.h"

namespace duzedi {

/// For how long something is kept.
[[nodiscard]] SettingsPicker *retentionPicker(SettingsContext &context,
                                              VisualMemoryRetentionPeriod AppPreferences::*period);

}
