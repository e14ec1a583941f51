#include "Preferences/PreferencesStore.h"

#include "Preferences/AppPreferencesJson.h"
#include "Preferences/PreferencesMigrations.h"
#include "Preferences/Retention.h"
#include "Storage/StoredJson.h"

namespace duzedi {

namespace {

/// Stands after settings were lost, until the user says again how long things are kept.
const QString retentionLostKey = QStringLiteral("ruzidizo.preferences.retentionLost");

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

StoredPreferences PreferencesStore::read(const DefaultsValues &values) const
{
    const auto stored = loadStored<AppPreferences>(values, m_key);
    return {.preferences = stored.value_or(std::nullopt).value_or(AppPreferences()),
            .isDamaged = !stored,
            .isRetentionKnown = stored && !values.boolean(retentionLostKey).value_or(false)};
}

StoredPreferences PreferencesStore::loadUpToDate(const std::function<bool()> &hasLibrary)
{
    StoredPreferences result{.isDamaged = true, .isRetentionKnown = false}; // as long as nothing could be read
    m_defaults.change([&](DefaultsValues &values) {
        const bool isLost = values.isNew() && hasLibrary();
        if (isLost)
            values.set(retentionLostKey, true);
        result = read(values);
        const bool isMigrated = !result.isDamaged && migrate(values, result.preferences);
        return isLost || isMigrated;
    });
    return result;
}

/// Answers whether there was anything to do.
bool PreferencesStore::migrate(DefaultsValues &values, AppPreferences &preferences) const
{
    bool isNecessary = false;
    bool hasChanged = false;
    for (const auto &[flag, migration] : migrations) {
        const QString doneFlag = QString::fromLatin1(flag);
        if (values.boolean(doneFlag).value_or(false))
            continue;
        isNecessary = true;
        hasChanged |= migration(preferences);
        values.set(doneFlag, true);
    }
    // Without the flags the next start tries again.
    return isNecessary && (!hasChanged || saveStored(values, m_key, preferences));
}

tl::expected<AppPreferences, StoreError> PreferencesStore::update(const AppPreferences &known,
                                                                  const std::function<void(AppPreferences &)> &edit)
{
    return updateStored<AppPreferences>(m_defaults, m_key, [&](const auto &stored, DefaultsValues &values) {
        const AppPreferences before = stored ? stored->value_or(known) : known;
        AppPreferences changed = before;
        edit(changed);
        if (differInRetention(before, changed))
            values.remove(retentionLostKey);
        else if (!stored)
            values.set(retentionLostKey, true);
        return changed;
    });
}

}
