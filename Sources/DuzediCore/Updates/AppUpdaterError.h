#pragma once

#include <QString>

namespace duzedi {

/// Why an update didn't work, in a form that can be said in every language.
struct AppUpdaterError {
    enum class Kind {
        noInstallerAsset,
        invalidRepository,
        releaseNotFound,
        httpStatus,
        assetDownloadFailed,
        startInstallerFailed,
        generic,
        installRequiresCheck,
    };

    Kind kind = Kind::generic;
    QString text; // a version, the name of a file or a message, as the kind needs it
    int status = 0; // of the web server

    bool operator==(const AppUpdaterError &) const = default;
};

}
