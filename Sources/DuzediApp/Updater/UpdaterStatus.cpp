#include "Updater/UpdaterStatus.h"

#include "Shell/Texts/LocalizationStore.h"

#include <algorithm>
#include <cmath>

namespace duzedi {

namespace {

QString message(const AppUpdaterError &error)
{
    using Kind = AppUpdaterError::Kind;
    const auto format = [](L10nKey key, const QVariantList &arguments) {
        return LocalizationStore::shared().format(key, arguments);
    };
    switch (error.kind) {
    case Kind::noInstallerAsset:
        return format(L10nKey::updaterNoInstallerAsset, {error.text});
    case Kind::invalidRepository:
        return text(L10nKey::updaterInvalidRepository);
    case Kind::releaseNotFound:
        return text(L10nKey::updaterReleaseNotFound);
    case Kind::httpStatus:
        return format(L10nKey::updaterHTTPStatus, {error.status});
    case Kind::assetDownloadFailed:
        return format(L10nKey::updaterAssetDownloadFailed, {error.text, error.status});
    case Kind::startInstallerFailed:
        return format(L10nKey::updaterStartInstallerFailed, {error.text});
    case Kind::installRequiresCheck:
        return text(L10nKey::updaterInstallRequiresCheck);
    case Kind::generic:
        break;
    }
    return error.text;
}

}

double UpdateDownloadProgress::fraction() const
{
    if (totalByteCount.value_or(0) < 1)
        return 0;
    return std::clamp(static_cast<double>(downloadedByteCount) / static_cast<double>(*totalByteCount), 0.0, 1.0);
}

QString UpdaterStatus::title() const
{
    const LocalizationStore &store = LocalizationStore::shared();
    switch (phase) {
    case Phase::notConfigured:
        return text(L10nKey::updaterNotConfiguredTitle);
    case Phase::idle:
        return text(L10nKey::updaterIdleTitle);
    case Phase::checking:
        return text(L10nKey::updaterCheckingTitle);
    case Phase::updateAvailable:
        return store.format(L10nKey::updaterUpdateAvailableTitle, {latestVersion.value_or(QString())});
    case Phase::downloading:
        return store.format(L10nKey::updaterDownloadingTitle, {latestVersion.value_or(QString())});
    case Phase::awaitingInstall:
        return text(L10nKey::updaterAwaitingInstallTitle);
    case Phase::upToDate:
        return text(L10nKey::updaterUpToDateTitle);
    case Phase::installed:
        return store.format(L10nKey::updaterInstalledTitle, {currentVersion});
    case Phase::error:
        break;
    }
    return text(L10nKey::updaterErrorTitle);
}

QString UpdaterStatus::detail() const
{
    const LocalizationStore &store = LocalizationStore::shared();
    switch (phase) {
    case Phase::notConfigured:
        return text(L10nKey::updaterNotConfiguredDetail);
    case Phase::idle:
        return text(L10nKey::updaterIdleDetail);
    case Phase::checking:
        return text(L10nKey::updaterCheckingDetail);
    case Phase::updateAvailable:
        return text(L10nKey::updaterUpdateAvailableDetail);
    case Phase::downloading:
        return store.format(L10nKey::updaterDownloadingDetail,
                            {static_cast<int>(std::round(progress.fraction() * 100))});
    case Phase::awaitingInstall:
        return store.format(L10nKey::updaterAwaitingInstallDetail, {latestVersion.value_or(QString())});
    case Phase::upToDate:
        return store.format(L10nKey::updaterUpToDateDetail, {currentVersion});
    case Phase::installed:
        return text(L10nKey::updaterInstalledDetail);
    case Phase::error:
        break;
    }
    return error ? message(*error) : QString();
}

}
