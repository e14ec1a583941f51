#pragma once

#include "Desktop/DesktopVisibilitySystem.h"

#include <string>

using GSettings = struct _GSettings;

namespace duzedi {

/// Desktops that keep a switch in GSettings.
class SettingsDesktopIcons : public DesktopVisibilitySystem {
public:
    SettingsDesktopIcons(const char *schema, std::string key);
    ~SettingsDesktopIcons() override;

    std::optional<bool> desktopIconsPreference() override;
    bool setDesktopIconsPreference(bool shown) override;

private:
    GSettings *m_settings; // null where the desktop's schema isn't installed
    std::string m_key;
};

}
