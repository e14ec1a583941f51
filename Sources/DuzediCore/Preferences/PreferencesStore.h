#pragma once

#include "Preferences/AppPreferences.h"
#include "Storage/StoreError.h"
#include "Storage/UserDefaults.h"

#include <tl/expected.hpp>

namespace duzedi {

/// Keeps the user's settings. Nothing stays in memory: two stores of the same defaults see each other's changes.
class PreferencesStore {
public:
    explicit PreferencesStore(UserDefaults &defaults, QString key = QStringLiteral("ruzidizo.preferences"));

    /// The defaults when nothing is stored, or nothing that can be read.
    [[nodiscard]] AppPreferences load() const;
    /// Whether settings were stored that can't be read. `load` then doesn't tell what the user wants: no file of theirs
    /// may be cleaned up by it, and only a change made by the user be saved, which ends this.
    [[nodiscard]] bool isDamaged() const;

    /// What can't be read is kept beside the new value. After a failure the stored settings are as they were.
    tl::expected<void, StoreError> save(const AppPreferences &preferences);

    /// `load`, with what earlier versions stored as their defaults brought up to date, once in a user's life.
    AppPreferences loadUpToDate();

private:
    UserDefaults &m_defaults;
    QString m_key;
};

}
