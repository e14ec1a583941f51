#pragma once

#include "Settings/SettingsCardKind.h"

namespace duzedi {

class SettingsCard;
class SettingsContext;

/// Makes a card of this kind. The context outlives it.
[[nodiscard]] SettingsCard *makeSettingsCard(SettingsCardKind kind, SettingsContext &context);

// One function a card, each in a file of its own.
SettingsCard *languageCard(SettingsContext &context);
SettingsCard *appearanceCard(SettingsContext &context);
SettingsCard *permissionsCard(SettingsContext &context);
SettingsCard *updatesCard(SettingsContext &context);
SettingsCard *selectionCard(SettingsContext &context);
SettingsCard *captureExperienceCard(SettingsContext &context);
SettingsCard *floatingThumbnailCard(SettingsContext &context);
SettingsCard *longshotCard(SettingsContext &context);
SettingsCard *gifCard(SettingsContext &context);
SettingsCard *hotkeysCard(SettingsContext &context);
SettingsCard *pinnedMouseShortcutsCard(SettingsContext &context);
SettingsCard *exportCard(SettingsContext &context);
SettingsCard *logsCard(SettingsContext &context);
SettingsCard *visualMemoryRetentionCard(SettingsContext &context);
SettingsCard *aboutCard(SettingsContext &context);

}
