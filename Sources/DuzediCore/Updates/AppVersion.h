#pragma once

#include <QString>

namespace duzedi {

/// A version as somebody has written it: "1.4.0", "v2".
struct AppVersion {
    QString text;

    /// Without the "v" and white space around it. What consists of nothing else stays as it is.
    [[nodiscard]] QString displayText() const;
    /// Compares numbers by their value and all else by its characters. Of two that begin alike, the longer is newer.
    [[nodiscard]] bool isNewerThan(const AppVersion &other) const;
    [[nodiscard]] bool isSameOrNewer(const AppVersion &other) const { return !other.isNewerThan(*this); }
};

}
