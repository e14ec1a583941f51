#pragma once

#include "Updates/AppUpdaterError.h"

#include <QString>

#include <cstdint>
#include <optional>

namespace duzedi {

/// How much of an installer has arrived.
struct UpdateDownloadProgress {
    std::int64_t downloadedByteCount = 0;
    std::optional<std::int64_t> totalByteCount;

    /// From 0 to 1; 0 also while nobody knows.
    [[nodiscard]] double fraction() const;

    bool operator==(const UpdateDownloadProgress &) const = default;
};

/// How things stand with newer versions of the program.
struct UpdaterStatus {
    enum class Phase {
        notConfigured,
        idle, // nothing has been looked for
        checking,
        updateAvailable,
        downloading,
        awaitingInstall, // or the restart after it
        upToDate,
        installed, // this is the first run of a new version
        error,
    };

    Phase phase = Phase::notConfigured;
    // Versions as people read them
    QString currentVersion;
    std::optional<QString> latestVersion;
    std::optional<QString> installedVersion; // by the updater, shortly before this run
    std::optional<QString> releaseNotes; // of the available version, as Markdown
    UpdateDownloadProgress progress; // while downloading
    std::optional<AppUpdaterError> error;

    [[nodiscard]] bool isWorking() const
    {
        return phase == Phase::checking || phase == Phase::downloading || phase == Phase::awaitingInstall;
    }
    // In the language of the program at this moment
    [[nodiscard]] QString title() const;
    [[nodiscard]] QString detail() const;

    bool operator==(const UpdaterStatus &) const = default;
};

}
