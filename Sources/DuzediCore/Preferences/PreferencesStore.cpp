#include "Preferences/PreferencesStore.h"

#include "Preferences/AppPreferencesJson.h"
#include "Preferences/PreferencesMigrations.h"
#include "Storage/StoredJson.h"

namespace duzedi {

namespace {

struct Migration {
    const char *doneFlag;
    bool (*migrate)(AppPreferences &);
};
constexpr Migration migrations[] = {
    {"ruzidizo.migrations.systemShortcutConflictsV1", migrateSystemShortcutConflictingDefaultHotkeys},
    {"ruzidizo.migrations.editorCopyHotkeyV1", migrateLegacyEditorCopyDefaultHotkey},
    {"ruzidizo.migrations.desktopAutoHideOptInV1", migrateLegacyDesktopAutoHideDefaultsToOptIn},
    {"ruzidizo.migrations.smoothGIFFrameRateV1", migrateLegacyGIFFrameRateForSmoothPlayback},
};

}

PreferencesStore::PreferencesStore(UserDefaults &defaults, QString key)
    : m_defaults(defaults)
    , m_key(std::move(key))
{
}

AppPreferences PreferencesStore::load() const
{
    return loadStored<AppPreferences>(m_defaults, m_key).value_or(std::nullopt).value_or(AppPreferences());
}

bool PreferencesStore::isDamaged() const
{
    return !loadStored<AppPreferences>(m_defaults, m_key);
}

tl::expected<void, StoreError> PreferencesStore::save(const AppPreferences &preferences)
{
    return saveStored(m_defaults, m_key, preferences);
}

AppPreferences PreferencesStore::loadUpToDate()
{
    AppPreferences preferences = load();
    if (isDamaged())
        return preferences;
    bool hasChanged = false;
    QStringList doneFlags;
    for (const auto &[flag, migrate] : migrations) {
        const QString doneFlag = QString::fromLatin1(flag);
        if (m_defaults.boolean(doneFlag).value_or(false))
            continue;
        hasChanged |= migrate(preferences);
        doneFlags.append(doneFlag);
    }
    // Without the flags the next start tries again.
    if (hasChanged && !save(preferences))
        return preferences;
    for (const QString &flag : doneFlags)
        m_defaults.set(flag, true);
    return preferences;
}

}
