#include "Updates/UpdateInstallationStateStore.h"

namespace duzedi {

namespace {

const QString pendingVersion = QStringLiteral("ruzidizo.updater.pendingVersion");

}

void UpdateInstallationStateStore::markPendingInstall(const AppVersion &version) const
{
    m_defaults.set(pendingVersion, version.displayText());
}

bool UpdateInstallationStateStore::consumeInstalledVersionIfNeeded(const AppVersion &currentVersion) const
{
    const auto pending = m_defaults.string(pendingVersion);
    if (!pending || !currentVersion.isSameOrNewer({*pending}))
        return false;
    m_defaults.remove(pendingVersion);
    return true;
}

}
