#pragma once

#include "Preferences/AppPreferences.h"
#include "Storage/StoreError.h"
#include "Storage/UserDefaults.h"

#include <tl/expected.hpp>

#include <functional>

namespace duzedi {

/// The settings as one reading found them.
struct StoredPreferences {
    AppPreferences preferences; // the defaults when nothing was stored, or nothing that can be read
    bool isDamaged = false; // something was
    /// Else the user may want to keep what the defaults would clean up.
    bool isRetentionKnown = true;
};

/// Keeps the user's settings. Nothing stays in memory: two stores of the same defaults see each other's changes.
class PreferencesStore {
public:
    explicit PreferencesStore(UserDefaults &defaults, QString key = QStringLiteral("ruzidizo.preferences"));

    [[nodiscard]] StoredPreferences read() const { return read(m_defaults.read()); }
    [[nodiscard]] AppPreferences load() const { return read().preferences; }

    /// For the start of the program: brings what earlier versions stored as their defaults up to date, once in a user's
    /// life. `hasLibrary` is asked when there are no settings at all: with a library they were lost.
    StoredPreferences loadUpToDate(const std::function<bool()> &hasLibrary);

    /// Changes what is stored, also by another process, and answers the result. Where nothing can be read, `known` is
    /// changed instead, and the damaged settings are kept beside the new ones.
    tl::expected<AppPreferences, StoreError> update(const AppPreferences &known,
                                                    const std::function<void(AppPreferences &)> &edit);

private:
    [[nodiscard]] StoredPreferences read(const DefaultsValues &values) const;
    bool migrate(DefaultsValues &values, AppPreferences &preferences) const;

    UserDefaults &m_defaults;
    QString m_key;
};

}
