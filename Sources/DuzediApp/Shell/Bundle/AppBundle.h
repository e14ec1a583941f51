#pragma once

#include <QJsonObject>
#include <QString>

#include <optional>

namespace duzedi {

/// The program as it is installed: its executable, its resources, and the fixed values of its Info file.
struct AppBundle {
    QString executable;
    QString resources; // the folder
    QJsonObject info;

    /// The one that this process runs from, in an installation or in the build folder.
    static const AppBundle &main();

    /// False for a program in its build folder, which may be gone tomorrow.
    [[nodiscard]] bool isInstalled() const;
    [[nodiscard]] QString version() const;
    /// The program that installs updates as root.
    [[nodiscard]] QString installerHelper() const;
    /// A debug switch by its name without prefix: on when "Ruzidizo<name>" or "Duzedi<name>" is true.
    [[nodiscard]] bool isSwitchedOn(const QString &name) const;
    [[nodiscard]] bool bypassesScreenRecordingPermission() const;
    /// The path of a resource file; nothing when it isn't there.
    [[nodiscard]] std::optional<QString> resource(const QString &fileName) const;
};

}
