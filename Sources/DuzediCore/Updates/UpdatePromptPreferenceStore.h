#pragma once

#include "Storage/UserDefaults.h"
#include "Values/Date.h"

namespace duzedi {

/// What the user has answered to offered versions.
class UpdatePromptPreferenceStore {
public:
    explicit UpdatePromptPreferenceStore(UserDefaults &defaults)
        : m_defaults(defaults)
    {
    }

    /// Whether the program may offer this version of its own accord.
    [[nodiscard]] bool shouldPresent(const QString &version, Date now) const;
    void skip(const QString &version) const;
    /// Not before a day has passed.
    void remindLater(const QString &version, Date now) const;
    /// Forgets what was answered to this version.
    void clearSuppression(const QString &version) const;

private:
    UserDefaults &m_defaults;
};

}
