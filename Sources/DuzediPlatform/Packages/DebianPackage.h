#pragma once

#include <QByteArray>
#include <QString>

/// The program as a package of the system.
namespace duzedi::DebianPackage {

/// Whether this file was installed by the program's package.
[[nodiscard]] bool hasInstalled(const QString &path);

/// What a package must be, so that it may be installed.
struct Expected {
    QString version;
    QByteArray signature; // Ed25519, of the whole file
    QByteArray publicKey;
};
/// Whether the file is the program's package in exactly this version, signed by the owner of the key. Takes a moment.
[[nodiscard]] bool isGenuine(const QString &path, const Expected &expected);

}
