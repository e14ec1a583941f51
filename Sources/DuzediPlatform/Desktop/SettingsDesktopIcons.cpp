#include "Desktop/SettingsDesktopIcons.h"

#include "Desktop/DesktopSettings.h"

#include <gio/gio.h>

namespace duzedi {

SettingsDesktopIcons::SettingsDesktopIcons(const char *schema, std::string key)
    : m_settings(openGSettings(schema, key))
    , m_key(std::move(key))
{
}

SettingsDesktopIcons::~SettingsDesktopIcons()
{
    if (m_settings)
        g_object_unref(m_settings);
}

std::optional<bool> SettingsDesktopIcons::desktopIconsPreference()
{
    if (!m_settings)
        return std::nullopt;
    return g_settings_get_boolean(m_settings, m_key.c_str()) != 0;
}

bool SettingsDesktopIcons::setDesktopIconsPreference(bool shown)
{
    if (!m_settings || !g_settings_set_boolean(m_settings, m_key.c_str(), shown))
        return false;
    g_settings_sync(); // on the disk before the program can end
    return true;
}

}
