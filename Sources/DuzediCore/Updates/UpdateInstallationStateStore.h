#pragma once

#include "Storage/UserDefaults.h"
#include "Updates/AppVersion.h"

namespace duzedi {

/// Remembers which version is being installed, so that the program knows when it has become that one.
class UpdateInstallationStateStore {
public:
    explicit UpdateInstallationStateStore(UserDefaults &defaults)
        : m_defaults(defaults)
    {
    }

    void markPendingInstall(const AppVersion &version) const;
    /// After an installation, once: whether this version is what was installed, or newer.
    [[nodiscard]] bool consumeInstalledVersionIfNeeded(const AppVersion &currentVersion) const;

private:
    UserDefaults &m_defaults;
};

}
