#pragma once

#include "Storage/UserDefaults.h"
#include "Values/Date.h"

namespace duzedi {

/// When to look for a newer version: a day after it was last done, whoever asked for it.
class AutomaticUpdateCheckStore {
public:
    explicit AutomaticUpdateCheckStore(UserDefaults &defaults)
        : m_defaults(defaults)
    {
    }

    [[nodiscard]] bool isDue(Date now) const;
    void noteAttempt(Date now) const;
    /// The next one is then due in a quarter of an hour.
    void noteFailure(Date now) const;

private:
    UserDefaults &m_defaults;
};

}
