#include "Desktop/SettingsDesktopIcons.h"

#include <gio/gio.h>

namespace duzedi {

SettingsDesktopIcons::SettingsDesktopIcons(const char *schema, std::string key)
    : m_key(std::move(key))
{
    // Looked up first: GLib ends the whole program over a schema or key that isn't there.
    GSettingsSchemaSource *source = g_settings_schema_source_get_default();
    GSettingsSchema *found = source ? g_settings_schema_source_lookup(source, schema, true) : nullptr;
    if (!found)
        return;
    if (g_settings_schema_has_key(found, m_key.c_str()))
        m_settings = g_settings_new_full(found, nullptr, nullptr);
    g_settings_schema_unref(found);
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
