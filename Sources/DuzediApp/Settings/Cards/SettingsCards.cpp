#include "Settings/Cards/SettingsCards.h"

#include <map>

namespace duzedi {

SettingsCard *makeSettingsCard(SettingsCardKind kind, SettingsContext &context)
{
    using Kind = SettingsCardKind;
    static const std::map<Kind, SettingsCard *(*)(SettingsContext &)> makers{
        {Kind::language, languageCard},
        {Kind::appearance, appearanceCard},
        {Kind::permissions, permissionsCard},
        {Kind::updates, updatesCard},
        {Kind::selection, selectionCard},
        {Kind::captureExperience, captureExperienceCard},
        {Kind::floatingThumbnail, floatingThumbnailCard},
        {Kind::longshot, longshotCard},
        {Kind::gif, gifCard},
        {Kind::hotkeys, hotkeysCard},
        {Kind::pinnedMouse, pinnedMouseShortcutsCard},
        {Kind::exportFolder, exportCard},
        {Kind::logs, logsCard},
        {Kind::visualMemoryRetention, visualMemoryRetentionCard},
        {Kind::about, aboutCard},
    };
    return makers.at(kind)(context);
}

}
