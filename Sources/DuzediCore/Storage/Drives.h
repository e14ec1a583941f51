#pragma once

#include <QString>
#include <QStringList>

namespace duzedi {

/// Tells a file that is gone from one whose drive or network share isn't mounted just now.
struct Drives {
    QStringList mounted; // mount points in use
    QStringList declared; // mount points that the system's table of drives names
    QStringList driveFolders; // where every entry is the mount point of a drive
    QStringList shareFolders; // where an entry appears as long as a network share is connected

    /// The drives of this computer as they are now.
    static Drives current();

    /// Whether the path leads, over links too, to a place where a drive belongs and none is.
    [[nodiscard]] bool isAway(const QString &path) const;
};

/// Whether the path lies below the folder; both absolute and without dots.
[[nodiscard]] bool isBelow(const QString &path, const QString &folder);

}
